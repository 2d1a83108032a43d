/*
 * Makes users relatives of each other, fills their private and group chats with messages, and adds
 * two invitations that pair user 1 with users outside their own family list. All times are counted
 * back from a single `now`, so the gaps between messages are exact.
 */
import { createGroup } from '../../kvr/groups'
import { inviteRelative } from '../../kvr/invitations'
import { makeRelatives, privacy } from '../../kvr/relatives'
import { addMessage, startConversation } from '../../kvr/conversations'
import { seed } from '../../shared/store/seeds'
import { findUser } from '../services/people'
import '../services'

const MINUTE = 60_000
const HOUR = 60 * MINUTE
type UserRef = number | string

/** Lists of users who are all relatives of each other. */
const families: UserRef[][] = [
  [1, 2, 12, 15, '吕秀珍', '许大海', '顾晓岚', '钱振华', '白若溪'],
  [15, 13, 14, '费长青', '朱美玲'],
]

/** Both users write in turn, starting with `from`. */
const conversations: { from: UserRef; to: UserRef; hours: number; texts: string[] }[] = [
  {
    from: 15,
    to: 1,
    hours: 4,
    texts: [
      '知远，冬至祭祖定在初九上午，祠堂已经打扫好了。',
      '宗岳叔公，我带孩子一起回去，需要我准备什么吗？',
      '带几张家里的老照片来，族谱要补上你们这一支。',
    ],
  },
  {
    from: 12,
    to: 1,
    hours: 22,
    texts: ['表哥，小禾的新年衣服买了吗？糖糖有几件几乎没穿过。', '还没买，太好了，周末我们过去拿。[微笑]'],
  },
  {
    from: '吕秀珍',
    to: 1,
    hours: 51,
    texts: ['知远，姑妈寄的年糕收到了吗？', '收到了，小禾一口气吃了三块，谢谢姑妈！'],
  },
  { from: '许大海', to: 1, hours: 120, texts: ['老宅的屋顶修好了，过年回来住得下。'] },
  { from: 15, to: 13, hours: 46, texts: ['子墨，你爷爷当年在祠堂门口的那棵桂花树，今年开得特别好。'] },
]

/**
 * The first member becomes the owner. Each text names its author, as a group has no fixed turns,
 * and `name` may be empty.
 */
const groups: { name: string; members: UserRef[]; hours: number; texts: [from: UserRef, text: string][] }[] = [
  {
    name: '冬至祭祖',
    members: [15, 1, 12, '吕秀珍', '许大海'],
    hours: 2,
    texts: [
      [15, '各位，初九上午九点在祠堂集合，香烛和供果由我准备。'],
      ['吕秀珍', '我蒸两笼年糕带过去。'],
      ['许大海', '老宅收拾出三间房，远路回来的都住得下。'],
      [1, '我负责把老照片扫描好，到时候一起认一认。'],
      [12, '太好了，糖糖一直想看太奶奶年轻时的样子。[微笑]'],
    ],
  },
  {
    name: '',
    members: [1, 12, '顾晓岚'],
    hours: 75,
    texts: [
      [1, '妈妈的生日在下个月，我们一起给她做一本相册吧？'],
      ['顾晓岚', '好主意，我这里有她年轻时在厂里的照片。'],
    ],
  },
]

seed(() => {
  const now = Date.now()
  // User 15 is in both lists, but that doesn't merge them: this loop never pairs 1 with 13.
  for (const family of families) {
    const ids = family.map((one) => findUser(one).id)
    // Covers both orders of a pair, and each user with themself: the nine users of the first list
    // give 81 calls.
    for (const one of ids) for (const other of ids) makeRelatives(one, other)
  }
  for (const { from, to, hours, texts } of conversations) {
    const userIds = [findUser(from).id, findUser(to).id]
    const talk = startConversation(userIds[0], userIds[1])
    texts.forEach((text, index) => {
      // `hours` is the age of the last message, and earlier ones lie 4 minutes apart. Three texts
      // with `hours: 4` are dated 4:08, 4:04 and 4:00 hours ago.
      const at = now - hours * HOUR - (texts.length - 1 - index) * 4 * MINUTE
      // Even indexes are written by `from`, odd ones by `to`.
      addMessage(talk, userIds[index % 2], { type: 'text', payload: { text } }, { at })
    })
  }
  for (const { name, members, hours, texts } of groups) {
    const [owner, ...others] = members.map(findUser)
    // The group is created an hour before its last message. At 7-minute steps, nine texts start 56
    // minutes before the last one and still fit; a tenth would predate the group.
    const talk = createGroup(
      owner,
      others.map(({ id }) => id),
      name,
      now - (hours + 1) * HOUR,
    )
    texts.forEach(([from, text], index) => {
      const at = now - hours * HOUR - (texts.length - 1 - index) * 7 * MINUTE
      addMessage(talk, findUser(from).id, { type: 'text', payload: { text } }, { at })
    })
  }
  inviteRelative(findUser(14).id, findUser(1).id, now - 5 * HOUR)
  inviteRelative(findUser('汪启明').id, findUser(1).id, now - 50 * HOUR)
  privacy.change(findUser(17).id, { sousuo: 1 })
})
