/*
 * Fills the chat of the services app with conversations, quick replies and system notices for the
 * test users. Each conversation is plain data: both users are looked up, then the master, position
 * or service it concerns, and two mirrored sessions are opened through which the texts are written
 * in turn. The lookups need people, masters, positions and services to exist, so the services seed
 * is imported for its effect alone. Times count back from the moment of seeding, which keeps the
 * content recent whenever it runs.
 */
import type { PhraseKind } from 'contract/vq/chat'
import { notices } from '../shared/talk/notices'
import { seed } from '../shared/store/seeds'
import { servicesTalk } from '../vq/chat'
import { companies } from '../vq/companies'
import { masters } from '../vq/masters'
import { EMPLOYER, MASTER, PERSONAL } from '../vq/operation-info'
import { phrases } from '../vq/phrases'
import { positions } from '../vq/positions'
import { houseServices } from '../vq/services'
import { seededPerson } from './people'
import { findUser } from './services/people'
import './services'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

interface Conversation {
  /** Number of the customer or job seeker, who writes first. */
  from: number
  /**
   * The other user, by number or by name; `findUser` takes both.
   */
  to: number | string
  /**
   * Role of the other user; the first writer takes part as PERSONAL. A value other than MASTER and
   * EMPLOYER is read as the business type of a company.
   */
  role: number
  /**
   * Post name or service title to look up. Masters are found by person alone and need none.
   */
  topic?: string
  /** Hours since the last message. */
  hours: number
  texts: string[]
}
const conversations: Conversation[] = [
  {
    from: 1,
    to: 3,
    role: EMPLOYER,
    topic: '产品经理',
    hours: 3,
    texts: [
      '您好，我对贵公司的产品经理职位很感兴趣，请问还在招聘吗？',
      '您好，还在招。您之前做过本地生活类的产品吗？',
      '做过三年，负责过上门服务的下单和派单。',
      '很合适，方便的话明天下午三点来公司聊聊？地址在金鸡湖大道88号。',
    ],
  },
  {
    from: 1,
    to: 4,
    role: MASTER,
    hours: 6,
    texts: ['周师傅，厨房水龙头一直滴水，今天能过来看看吗？', '可以的，多半是阀芯老化，我下午四点左右到，配件带上。'],
  },
  {
    from: 1,
    to: 5,
    role: 1,
    topic: '日常保洁，两小时起约',
    hours: 50,
    texts: ['想约周六上午的家庭保洁，两室一厅大概要多久？', '两位阿姨三小时左右，工具我们自带，需要提前帮您留时间吗？'],
  },
  {
    from: 1,
    to: '丁一平',
    role: MASTER,
    hours: 29,
    texts: [
      '丁师傅，书房想加两个插座，需要重新拉线吗？',
      '离原来的插座近就不用，从旁边引过去。方便拍一张墙面的照片吗？',
      '好的，晚上到家拍给您。',
    ],
  },
  {
    from: 1,
    to: '孙巧云',
    role: MASTER,
    hours: 98,
    texts: ['孙阿姨，油烟机拆洗完真的跟新的一样，谢谢您！', '您满意就好，平时每周擦一擦滤网，能管大半年。'],
  },
  {
    from: 1,
    to: '范思远',
    role: EMPLOYER,
    topic: '实施顾问',
    hours: 45,
    texts: [
      '您好，这个职位需要经常出差吗？',
      '每月一次左右，都在长三角，高铁当天来回。',
      '明白了，我考虑一下再回复您。',
    ],
  },
  {
    from: 2,
    to: 3,
    role: EMPLOYER,
    topic: '用户界面设计师',
    hours: 1,
    texts: [
      '您好，我做了六年移动端设计，看到贵司在招界面设计师，想了解一下团队情况。',
      '您好！设计组现在四个人，主要负责社区服务的几款应用，弹性上班。',
      '听起来很适合我，最近的作品是一套适老化的界面规范。',
      '这正是我们在做的方向，方便看看您的简历吗？',
    ],
  },
  {
    from: 2,
    to: '陆雨桐',
    role: EMPLOYER,
    hours: 27,
    texts: ['请问这个职位接受远程办公吗？', '目前需要到岗，不过每周可以有一天居家。'],
  },
  {
    from: 2,
    to: 4,
    role: MASTER,
    hours: 73,
    texts: ['师傅您好，空调不制冷了，清洗加检查多少钱？', '清洗一百二，检查不收费，缺氟的话按压力补。'],
  },
  {
    from: 20,
    to: 3,
    role: EMPLOYER,
    topic: '前端工程师',
    hours: 20,
    texts: ['您好，三年前端经验，熟悉移动端开发，随时可以到岗。'],
  },
]

/** Returns the id of the master, position or service that a conversation is about. */
function operationOf(personId: string, role: number, topic?: string): string | undefined {
  // Where nothing matches, `?.id` gives undefined, and the sessions are opened without an
  // operation.
  if (role === MASTER) return masters.first({ personId })?.id
  // Spreading an undefined topic adds no key, so without a topic the search is by person only.
  if (role === EMPLOYER) return positions.first({ personId, ...(topic && { postName: topic }) })?.id
  // A service belongs to a company rather than to a person, hence the lookup in two steps.
  const company = companies.first({ personId, businessType: role as 1 | 2 })
  return company && houseServices.first({ cid: company.id, title: topic })?.id
}

seed(() => {
  for (const { from, to, role, topic, hours, texts } of conversations) {
    const [user, peer] = [findUser(from), findUser(to)]
    const operationId = operationOf(peer.id, role, topic)
    // One session for each side, with people and roles swapped but the same operation. Their order
    // matters: index 0 is the user who writes first.
    const participants = [
      servicesTalk.session(user, PERSONAL, peer.id, role, operationId),
      servicesTalk.session(peer, role, user.id, PERSONAL, operationId),
    ]
    texts.forEach((content, turn) => {
      // Messages are 4 minutes apart. With `hours` 3 and four texts, the first is 3 h 16 min old
      // and the last 3 h 4 min.
      const ago = hours * HOUR + (texts.length - turn) * 4 * MINUTE
      servicesTalk.add(participants[turn % 2], { title: content, content }, Date.now() - ago)
    })
  }
})

/**
 * Quick replies by kind of phrase: the test user who owns them, then the texts.
 */
const repliesByKind: Record<string, [person: number, texts: string[]]> = {
  1: [
    4,
    ['您好，请把故障的照片发我看看。', '我半小时内到，请保持电话畅通。', '已经修好了，有问题随时找我，保修三个月。'],
  ],
  2: [5, ['您好，阿姨都持证上岗，可以先面试再签约。', '周末需要提前两天预约。']],
  3: [6, ['您好，上门检测免费，确认报价后再维修。', '安装完成后请当面验收。']],
  4: [
    3,
    [
      '您好，看了您的资料，想和您进一步沟通。',
      '方便发一份简历吗？',
      '请问您最快什么时候可以到岗？',
      '感谢您的关注，我们会在三个工作日内回复。',
    ],
  ],
  5: [2, ['师傅您好，请问今天能上门吗？', '大概多少钱？需要我准备什么？', '好的，到了给我打电话。']],
  6: [1, ['请问这周末还能预约吗？', '需要自备清洁工具吗？']],
  8: [
    2,
    [
      '您好，我对这个职位很感兴趣，请问还在招聘吗？',
      '请问工作地点和上班时间是怎样的？',
      '可以的，我准时参加面试。',
      '谢谢您，期待您的回复。',
    ],
  ],
}
seed(() => {
  // `Object.entries` widens the keys to string, so the cast restores the kind that `phrases.add`
  // expects.
  for (const [type, [person, texts]] of Object.entries(repliesByKind) as [PhraseKind, [number, string[]]][])
    for (const content of texts) phrases.add({ personId: seededPerson(person).id, type, content })
})

const noticeTexts = [
  '欢迎使用Novaru生活服务，找工作、找师傅、找家政，都在这里。',
  '为保障您的权益，请勿在平台外交易，也不要向任何人透露验证码。',
  '您的实名信息已通过审核，现在可以使用全部功能。',
]
// The three notices are 78, 52 and 26 hours old, and only the newest is left unread.
seed(() => {
  for (const person of [1, 2, 3, 4, 5, 6, 20])
    noticeTexts.forEach((text, turn) =>
      notices.add({
        personId: seededPerson(person).id,
        area: 'vq',
        title: '系统通知',
        text,
        read: turn < noticeTexts.length - 1,
        createdAt: Date.now() - (noticeTexts.length - turn) * 26 * HOUR,
      }),
    )
})
