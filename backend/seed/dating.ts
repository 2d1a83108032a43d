/*
 * Fills the dating app with chats, requests to share contact details or photos, profile visits,
 * favourites and notices. People are written as a number for a test user or a nickname for a
 * seeded single, and `personBy` turns either into a person. The chats come first, written through
 * a pair of mirrored sessions; a second seed adds the rest. Ages are counted back from the moment
 * of seeding and are tuned to each other, so that a request can follow shortly after the chat it
 * belongs to.
 */
import { datingChats, SINGLE } from '../lnq/chat'
import { requests } from '../lnq/consent'
import { favourites, visits } from '../lnq/visits'
import type { Person } from '../shared/request/people'
import { seed } from '../shared/store/seeds'
import { notify } from '../shared/talk/notices'
import { seededPerson } from './people'
import { single } from './singles'

const MINUTE = 60_000
/**
 * The type of the key decides where to look, so a test user must be given as a number, not as a
 * string of digits.
 */
const personBy = (key: string | number): Person => (typeof key === 'number' ? seededPerson(key) : single(key))

/**
 * A bare string is a text message and gets flag 0 when it is stored. Flag 1 is a picture and 3 a
 * recording, with the path of the file as content.
 */
type Message = string | { flag: 1 | 3; content: string; duration?: number }
const picture = (name: string): Message => ({ flag: 1, content: `/seed/${name}.jpg` })
/**
 * `duration` is given by hand and has to suit the sound file.
 */
const recording = (name: string, duration: number): Message => ({
  flag: 3,
  content: `/seed/sounds/${name}.mp3`,
  duration,
})

interface Chat {
  /** Both users write in turn. The first one starts. */
  between: [number | string, number | string]
  /** Hours since the last message. */
  ago: number
  texts: Message[]
  /**
   * When set, neither side's session is marked as read.
   */
  unread?: true
}
const chats: Chat[] = [
  {
    between: [13, 2],
    ago: 1,
    texts: [
      '你好，看到你也喜欢逛园林，沧浪亭这几天蜡梅开了。',
      '真的吗？我上次去还是秋天，一直想看雪后的样子。',
      picture('city-03'),
      '好美！[guofeng_3]',
      '周末可能会下雪，要不要一起去？逛完请你喝碧螺春。',
    ],
    unread: true,
  },
  {
    between: [14, 2],
    ago: 26,
    texts: ['婉清，宋先生人很踏实，家里也和气，你们可以多聊聊。', '谢谢柳阿姨，我们聊得挺好的。'],
  },
  {
    between: ['阿澈', 2],
    ago: 51,
    texts: ['金鸡湖骑行，周六早上有空吗？', '这周要加班，下次一定！', '没事，好好休息，别熬太晚。'],
  },
  {
    between: [14, 1],
    ago: 29,
    texts: [
      '林先生，您的资料很完整，想找什么样的另一半？跟我说说。',
      '性格开朗、喜欢孩子就好，麻烦您费心。',
      '放心，这周就给您回话。',
    ],
  },
  {
    between: ['知夏', 1],
    ago: 3,
    texts: [
      '林先生你好，我是评弹团的知夏，看到你说喜欢听评弹？',
      '是啊，小时候跟外公听的。你弹琵琶多少年了？',
      '十四年啦。刚练的一小段，你听听[lunet_0]',
      '等着呢！',
      recording('tune-03', 24),
    ],
    unread: true,
  },
  {
    between: ['小满', 1],
    ago: 7,
    texts: [
      '看到你发的徒步照片，是天平山吗？',
      '对，红叶最好的时候去的。你也喜欢爬山？',
      '喜欢，不过我爬得慢，得有人等我。',
      '慢一点才看得见风景。',
    ],
  },
  {
    between: [1, '若兰'],
    ago: 100,
    texts: ['你好，你推荐的那本书我读完了，结尾很温暖。', '太好了！下次再给你推荐一本。'],
  },
  { between: [20, 14], ago: 70, texts: ['柳阿姨您好，我刚来深圳，想多认识些朋友。'], unread: true },
  {
    between: [20, '海蓝'],
    ago: 20,
    texts: ['你好，我也刚开始学冲浪，有推荐的教练吗？', '有呀，大鹏那边的阿鹏，超耐心！'],
  },
]
seed(() => {
  for (const { between, ago, texts, unread } of chats) {
    const [a, b] = between.map(personBy)
    // Index 0 belongs to the user who starts, which is what `turn % 2` below relies on.
    const participants = [datingChats.session(a, SINGLE, b.id, SINGLE), datingChats.session(b, SINGLE, a.id, SINGLE)]
    texts.forEach((message, turn) => {
      // In minutes, 4 between messages. The last one is exactly `ago` hours old: with `ago` 1 and
      // five texts, the first is 76 minutes old and the last 60.
      const age = (ago * 60 + (texts.length - 1 - turn) * 4) * MINUTE
      const content = typeof message === 'string' ? { flag: 0, content: message } : message
      datingChats.add(participants[turn % 2], content, Date.now() - age)
    })
    // Comes after the loop, so that reading covers all messages. `read` is passed detached and
    // gets the index and the array from `forEach` as further arguments.
    if (!unread) participants.forEach(datingChats.read)
  }
})

/** `status`: 1 pending, 2 accepted, 3 refused. `ago` is in hours. */
const sharingRequests: [
  from: string | number,
  to: string | number,
  what: 'phone' | 'wechat' | 'photos',
  status: 1 | 2 | 3,
  ago: number,
][] = [
  ['知夏', 1, 'wechat', 1, 2.9],
  ['小满', 1, 'photos', 1, 8],
  [1, '小满', 'phone', 2, 6.9],
  [1, '若兰', 'photos', 2, 99],
  ['桃子', 1, 'phone', 3, 150],
  [13, 2, 'photos', 1, 0.9],
  [2, '阿澈', 'wechat', 2, 52],
]
/** The first user has viewed the profile of the second. Latest last. */
const profileVisits: [string | number, string | number][] = [
  ['若兰', 1],
  ['小满', 1],
  ['桃子', 1],
  ['知夏', 1],
  [1, '云舒'],
  [1, '若兰'],
  [1, '小满'],
  [1, '知夏'],
  ['陈墨', 2],
  ['阿澈', 2],
  [13, 2],
  [2, '阿澈'],
  [2, 13],
]
/**
 * Same form as the visits: the first user has marked the second as a favourite, latest last.
 */
const favouritePairs: typeof profileVisits = [
  ['小满', 1],
  ['知夏', 1],
  [1, '若兰'],
  [1, '知夏'],
  [13, 2],
  [2, 13],
]
seed(() => {
  // Fractions of an hour place a request against a chat: 2.9 hours is 174 minutes, 6 minutes after
  // the last message of a chat that is 3 hours old.
  for (const [from, to, what, status, ago] of sharingRequests)
    requests.add({
      personId: personBy(from).id,
      askedId: personBy(to).id,
      what,
      status,
      createdAt: Date.now() - ago * 60 * MINUTE,
    })
  // Works for visits and favourites alike, since both stores are set by a pair of ids. Marks are
  // 1.7 hours apart and the last is 1 hour old, so the first of 13 visits is 21.4 hours old.
  const addMarks = (pairs: typeof profileVisits, kind: typeof visits) =>
    pairs.forEach(([from, to], index) =>
      kind.set(
        personBy(from).id,
        personBy(to).id,
        true,
        Date.now() - (1 + 1.7 * (pairs.length - 1 - index)) * 60 * MINUTE,
      ),
    )
  addMarks(profileVisits, visits)
  addMarks(favouritePairs, favourites)

  notify(
    personBy(1).id,
    'lnq',
    '欢迎来到Lunetta',
    '完善资料和相册，更容易遇见合适的人。\n聊天时请不要转账，也不要透露验证码。',
  )
  // `aboutId` ties the notice to the person whom it recommends.
  notify(personBy(1).id, 'lnq', '为您推荐', '知夏和您一样住在姑苏，也喜欢评弹。\n点开看看她的资料吧。', {
    aboutId: personBy('知夏').id,
  })
  notify(
    personBy(2).id,
    'lnq',
    '欢迎来到Lunetta',
    '完善资料和相册，更容易遇见合适的人。\n聊天时请不要转账，也不要透露验证码。',
  )
})
