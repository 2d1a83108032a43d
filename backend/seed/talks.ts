/*
 * Stores sample conversations for two chats, business and dating. Both lists have the same shape
 * and go through the same loop, which registers one seed for each chat. A conversation opens a
 * session from each side, then adds its messages in turn, dated back from the moment of seeding.
 * Importing ./services registers its seeds before these.
 */
import { BOSS, businessTalk, ENTREPRENEUR } from '../frs/chat'
import { datingTalk, SINGLE } from '../lnq/chat'
import { seed } from '../shared/store/seeds'
import { who } from './services/people'
import './services'

const MINUTE = 60_000

interface Known {
  /** Who begins, by name or by their place among the seeded people; then the two take turns. */
  between: [number | string, number | string]
  /**
   * Follows the order of between, so swapping the people means swapping the types too.
   */
  types: [number, number]
  /** How long ago the last word was said, in hours. */
  ago: number
  /**
   * A single text is a message without an answer, as only the first person gets a turn.
   */
  texts: string[]
}

const business: Known[] = [
  {
    between: [1, 8],
    types: [ENTREPRENEUR, BOSS],
    ago: 2,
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
    ago: 30,
    texts: ['赵总，适老化改造的样板间做好了，欢迎您来看看。', '好，下周我带两位同事一起过去。'],
  },
  {
    between: [7, 1],
    types: [ENTREPRENEUR, BOSS],
    ago: 52,
    texts: ['林总，听说您也在找养老方向的项目，方便交流一下吗？'],
  },
  {
    between: [1, '钱振华'],
    types: [ENTREPRENEUR, BOSS],
    ago: 21,
    texts: [
      '钱总，合作协议的修改稿已经发到您邮箱了。',
      '收到，第五条的分成比例我们再商量一下。',
      '好的，我明天上午给您打电话。',
    ],
  },
  {
    between: ['汪启明', 1],
    types: [BOSS, ENTREPRENEUR],
    ago: 97,
    texts: ['林总，我们在深圳有两个社区可以先试点，您有兴趣吗？', '非常有兴趣，我整理一份试点方案给您。'],
  },
]

const dating: Known[] = [
  {
    between: [13, 2],
    types: [SINGLE, SINGLE],
    ago: 1,
    texts: [
      '你好，看到你也喜欢逛园林，沧浪亭这几天蜡梅开了。',
      '真的吗？我上次去还是秋天，一直想看雪后的样子。',
      '周末可能会下雪，要不要一起去？逛完请你喝碧螺春。',
    ],
  },
  {
    between: [14, 2],
    types: [SINGLE, SINGLE],
    ago: 26,
    texts: ['婉清，宋先生人很踏实，家里也和气，你们可以多聊聊。', '谢谢柳阿姨，我们聊得挺好的。'],
  },
  {
    between: [14, 1],
    types: [SINGLE, SINGLE],
    ago: 29,
    texts: [
      '林先生，您的资料很完整，想找什么样的另一半？跟我说说。',
      '性格开朗、喜欢孩子就好，麻烦您费心。',
      '放心，这周就给您回话。',
    ],
  },
  {
    between: ['唐可欣', 1],
    types: [SINGLE, SINGLE],
    ago: 7,
    texts: [
      '看到你发的徒步照片，是天平山吗？',
      '对，红叶最好的时候去的。你也喜欢爬山？',
      '喜欢，不过我爬得慢，得有人等我。',
      '慢一点才看得见风景。[爱心]',
    ],
  },
  {
    between: [1, '白若溪'],
    types: [SINGLE, SINGLE],
    ago: 100,
    texts: ['你好，你推荐的那本书我读完了，结尾很温暖。', '太好了！下次再给你推荐一本。'],
  },
  { between: [20, 14], types: [SINGLE, SINGLE], ago: 70, texts: ['柳阿姨您好，我刚来深圳，想多认识些朋友。'] },
]

/**
 * Ties each chat to its conversations and to the flag that its messages carry.
 */
const all = [
  { place: businessTalk, known: business, flag: 1 },
  { place: datingTalk, known: dating, flag: 0 },
]
for (const { place, known, flag } of all) {
  seed(() => {
    for (const { between, types, ago, texts } of known) {
      const [one, other] = between.map(who)
      // The second call swaps both the people and their types. Swapping only one of them would
      // give each person the other's type.
      const seats = [place.session(one, types[0], other.id, types[1]), place.session(other, types[1], one.id, types[0])]
      texts.forEach((content, turn) => {
        // Counts back from the last message in steps of four minutes: three texts with ago 1 are
        // 68, 64 and 60 minutes old.
        const passed = (ago * 60 + (texts.length - 1 - turn) * 4) * MINUTE
        place.add(seats[turn % 2], { title: content, content, flag }, Date.now() - passed)
      })
    }
  })
}
