import { seed } from '../shared/seeds'
import { JOB_SEEKER, servicesTalk } from '../vq/chat'
import { seededPerson } from './people'

const COMPANY = 3
const MASTER = 4

/** Each begins with a personal user; then the two take turns. */
const conversations: { between: [number, number]; role: number; texts: string[] }[] = [
  {
    between: [1, 3],
    role: COMPANY,
    texts: [
      '您好，我对贵公司的产品经理职位很感兴趣，请问还在招聘吗？',
      '您好，还在招。您之前做过本地生活类的产品吗？',
      '做过三年，负责过上门服务的下单和派单。',
      '很合适，方便的话明天下午三点来公司聊聊？地址在金鸡湖大道88号。',
    ],
  },
  {
    between: [1, 4],
    role: MASTER,
    texts: ['周师傅，厨房水龙头一直滴水，今天能过来看看吗？', '可以的，多半是阀芯老化，我下午四点左右到，配件带上。'],
  },
  {
    between: [2, 3],
    role: COMPANY,
    texts: ['您好，我的简历已经投递，期待您的回复。', '收到，您的设计作品很用心，我们本周内安排面试。'],
  },
]

seed('services conversations', () => {
  for (const { between, role, texts } of conversations) {
    const [user, other] = between.map(seededPerson)
    const seats = [
      servicesTalk.session(user, JOB_SEEKER, other.id, role),
      servicesTalk.session(other, role, user.id, JOB_SEEKER),
    ]
    texts.forEach((content, turn) => servicesTalk.add(seats[turn % 2], { title: content, content }))
  }
})
