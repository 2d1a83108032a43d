/*
 * Stores sample business conversations between pairs of people. Each side gets its own session,
 * and the messages are added through the two in turn. The import of ./services matters because
 * findUser looks up neighbours by name in the store.
 */
import { BOSS, businessTalk, ENTREPRENEUR } from '../frs/chat'
import { seed } from '../shared/store/seeds'
import { findUser } from './services/people'
import './services'

const MINUTE = 60_000

interface SeededConversation {
  /** Names, or numbers of test users. Both write in turn, starting with the first. */
  between: [number | string, number | string]
  /**
   * Same order as between, so the first type belongs to the person who writes first.
   */
  types: [number, number]
  /** Hours since the last message. */
  hoursAgo: number
  texts: string[]
}

const conversations: SeededConversation[] = [
  {
    between: [1, 8],
    types: [ENTREPRENEUR, BOSS],
    hoursAgo: 2,
    texts: [
      '赵总您好，我们的社区上门服务平台已经在苏州跑通三个街道，想向您介绍一下。',
      '看过你们的项目介绍，复购率很不错。目前每单的履约成本是多少？',
      '平均每单十八元，师傅按片区派单后还能再降两成。',
      '有意思。周四下午我在上海，带上近半年的数据，当面聊。',
    ],
  },
  {
    between: [7, 8],
    types: [ENTREPRENEUR, BOSS],
    hoursAgo: 30,
    texts: ['赵总，适老化改造的样板间做好了，欢迎您来看看。', '好，下周我带两位同事一起过去。'],
  },
  {
    between: [7, 1],
    types: [ENTREPRENEUR, BOSS],
    hoursAgo: 52,
    texts: ['林总，听说您也在找养老方向的项目，方便交流一下吗？'],
  },
  {
    between: [1, '钱振华'],
    types: [ENTREPRENEUR, BOSS],
    hoursAgo: 21,
    texts: [
      '钱总，合作协议的修改稿已经发到您邮箱了。',
      '收到，第五条的分成比例我们再商量一下。',
      '好的，我明天上午给您打电话。',
    ],
  },
  {
    between: ['汪启明', 1],
    types: [BOSS, ENTREPRENEUR],
    hoursAgo: 97,
    texts: ['林总，我们在深圳有两个社区可以先试点，您有兴趣吗？', '非常有兴趣，我整理一份试点方案给您。'],
  },
]

seed(() => {
  for (const { between, types, hoursAgo, texts } of conversations) {
    const [one, other] = between.map(findUser)
    const participants = [
      businessTalk.session(one, types[0], other.id, types[1]),
      businessTalk.session(other, types[1], one.id, types[0]),
    ]
    texts.forEach((content, turn) => {
      // The last message is exactly hoursAgo old, and each earlier one is four minutes older. Four
      // texts with hoursAgo 2 are 132, 128, 124 and 120 minutes old.
      const passed = (hoursAgo * 60 + (texts.length - 1 - turn) * 4) * MINUTE
      // Even turns belong to the first person, odd ones to the second.
      businessTalk.add(participants[turn % 2], { title: content, content, flag: 1 }, Date.now() - passed)
    })
  }
})
