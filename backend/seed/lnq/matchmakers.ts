/*
 * Turns two test users into approved matchmakers and fills their client lists. Each gets clients
 * published from `addedClients`, who have no account, and leads, who are singles with a dating
 * profile of their own. The id that `publish` returns links a client to the saved wishes, so
 * publishing comes first. At the end, six singles are marked as invited by the second matchmaker.
 */
import { clients } from '../../lnq/clientele'
import { publish } from '../../lnq/clients'
import { applications } from '../../lnq/matchmakers'
import { datingProfiles } from '../../lnq/profiles'
import { saveWishes } from '../../lnq/wishes'
import { people } from '../../shared/request/people'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'
import { single } from '../singles'

const DAY = 24 * 3600_000
/**
 * Contacts count up from here in steps of ten per position: matchmaker 1 gets 13900000811 to
 * 13900000815, matchmaker 14 gets 13900000941 to 13900000943. More than ten clients could run into
 * the numbers of the next position.
 */
const FIRST_PHONE = 13900000801

interface SeededClient {
  face: number
  birthday: string
  /** Six-digit code of the region where the client lives. */
  code: string
  height: number
  education: 1 | 2 | 3 | 4
  income: 1 | 2 | 3 | 4 | 5
  job: string
  declaration: string
  interest: string
  wishes: string
}
/** Matchmakers' clients without an account. Odd `face` numbers are women, even ones men. */
const addedClients: SeededClient[] = [
  {
    face: 7,
    birthday: '1993-03-16',
    code: '320508',
    height: 163,
    education: 3,
    income: 3,
    job: '图书馆员',
    declaration: '想找个能一起散步的人',
    interest: '看书、做手账、逛园林',
    wishes: '性格温和，工作稳定，不抽烟。',
  },
  {
    face: 12,
    birthday: '1989-08-24',
    code: '320506',
    height: 176,
    education: 3,
    income: 4,
    job: '机械工程师',
    declaration: '话不多，事都放在心上',
    interest: '骑车、修家电、做家常菜',
    wishes: '孝顺父母，愿意在苏州生活。',
  },
  {
    face: 19,
    birthday: '1995-11-08',
    code: '320505',
    height: 160,
    education: 2,
    income: 2,
    job: '面包师',
    declaration: '每天早起，为你留一块热面包',
    interest: '烘焙、养猫、看老电影',
    wishes: '有责任心，能理解早班。',
  },
  {
    face: 26,
    birthday: '1986-05-30',
    code: '310104',
    height: 174,
    education: 4,
    income: 5,
    job: '律师',
    declaration: '经历过，更懂得珍惜',
    interest: '游泳、听评弹、陪孩子踢球',
    wishes: '喜欢孩子，能坦诚沟通。',
  },
  {
    face: 33,
    birthday: '1991-12-19',
    code: '320583',
    height: 167,
    education: 3,
    income: 3,
    job: '小学音乐教师',
    declaration: '愿我们的日子有歌声',
    interest: '弹琴、合唱、种花',
    wishes: '身高一米七以上，为人踏实。',
  },
]

seed(() => {
  // Both matchmakers reuse the first three clients, who differ only in contact and WeChat name.
  // `as const` keeps each row a tuple, so that the three parts have their own types.
  for (const [position, ownClients, leads] of [
    [1, addedClients, '晚晴 阿宁 江河 若兰'],
    [14, addedClients.slice(0, 3), '知夏 大川 小棠 南风 云舒'],
  ] as const) {
    const matchmaker = seededPerson(position)
    const { id: personId, nickname: name } = matchmaker
    const since = Date.now() - 40 * DAY
    const answers = { experience: 1, year: 4, introNum: 3, marriage: 2 }
    applications.add({ personId, name, answers, orderId: '', state: 'approved', approvedAt: since, createdAt: since })

    ownClients.forEach(({ face, birthday, code, wishes, ...fields }, index) => {
      // Two digits each: '320508' becomes '32', '05' and '08'.
      const [province, city, region] = [code.slice(0, 2), code.slice(2, 4), code.slice(4)]
      const contact = String(FIRST_PHONE + position * 10 + index)
      // Follows the numbering of the portraits: face 7 gives 2, a woman, and face 12 gives 1, a
      // man.
      const gender = face % 2 ? 2 : 1
      const marriage = fields.job === '律师' ? 3 : 1
      const clientId = publish(matchmaker, {
        ...fields,
        contact,
        gender,
        birthday,
        marriage,
        headImage: `/seed/portraits/${String(face).padStart(2, '0')}.jpg`,
        province,
        city,
        region,
        nationality: '汉族',
        weight: gender === 1 ? fields.height - 104 : fields.height - 112,
        haveCar: index % 2 ? 1 : 2,
        houseInfo: index % 2 ? 2 : 1,
        wechatId: `hongxian_${contact.slice(-3)}`,
      })
      // Counts calendar years only. `minYear` and `maxYear` below receive ages: someone who turns
      // 33 this year looks for 29 to 38.
      const age = new Date().getFullYear() - Number(birthday.slice(0, 4))
      saveWishes(clientId, { province, city, minYear: age - 4, maxYear: age + 5, education: 2, otherInfo: wishes })
    })
    for (const lead of leads.split(' ')) {
      const { id: clientId } = single(lead)
      // A lead without a dating profile would stop the seed here, so the singles' profiles must
      // exist before.
      const { id: profileId } = datingProfiles.first({ personId: clientId })!
      clients.add({ personId, clientId, profileId, way: 'bought' })
    }
  }
  for (const guest of ['桃子', '老许', '周末', '石头', '阿树', '念念'])
    people.change(single(guest).id, { invitedBy: seededPerson(14).id })
})
