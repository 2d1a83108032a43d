/*
 * Adapts the shared conversations of `talk` to bosses and entrepreneurs. A client first gets a
 * session id from `getSession`, then uses it for the websocket of the conversation. The callbacks
 * decide who may be written to first, check files, and shape messages, list rows and
 * notifications. Two further routes supply emojis and ready-made phrases.
 */
import type { WorkspaceChatListEntry } from 'contract/frs/chat'
import type { BusinessChatListEntry } from 'contract/vj/conversations'
import { area, Refusal } from '../shared/request/area'
import { authorOf, userIdIn } from '../shared/request/people'
import { between } from '../shared/store'
import { talk, type Conversation, type Message } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'
import { localFile } from '../shared/request/uploads'
import { companies, needs, publications } from './partners'

/** Roles in business conversations. `frsIdentityLevel` has the opposite numbers: 1 for entrepreneurs, 2 for bosses. */
export const BOSS = 1
export const ENTREPRENEUR = 2

/**
 * The keys are the flags of messages with a file. `previewOf`, `isFile` and `prepare` all depend
 * on this table, so a new entry changes previews, notifications and the file check together.
 */
const previews: Record<string, string> = { 2: '[图片消息]', 3: '[语音消息]' }
export const previewOf = ({ flag, content }: Message) => previews[flag] ?? content
export const isFile = ({ flag }: Message) => flag in previews

/**
 * `more` is spread first, so that none of its keys can replace the fields below.
 */
export const businessMessage = ({ id, title, content, flag, more, isRead, fromId, toId, createdAt }: Message) => ({
  ...(more as { width: number; height: number; duration: string }),
  id,
  title,
  content,
  flag: flag as 0 | 1 | 2 | 3,
  time1: createdAt,
  isRead: isRead ? 1 : 0,
  fromUserId: userIdIn('frs', fromId),
  toUserId: userIdIn('frs', toId),
})

const partner = ({ participant, peer }: Pick<Conversation, 'participant' | 'peer'>) => ({
  targetUserId: userIdIn('frs', peer.id),
  // No page shows the number.
  mobile: '',
  header: peer.header,
  username: peer.nickname,
  notReadNum: participant.unread,
})

export const businessTalk = talk({
  area: 'frs',
  root: '/vaxi-api/websocket/',
  objectType: 2,
  // A boss needs a need and an entrepreneur a publication that was paid at some time. Expired ones
  // count, while drafts with `paidUntil` 0 don't.
  mayWriteFirst({ peerId: personId, yourType }) {
    const wasPublished = { personId, paidUntil: between(1, Infinity) }
    return Boolean(yourType === BOSS ? needs.first(wasPublished) : publications.first(wasPublished))
  },
  message: businessMessage,
  // A picture or voice message must refer to a local file, otherwise the result is an error text.
  prepare: ({ flag, content }) => (previews[flag] && !localFile(content) ? '文件不存在' : {}),
  // Here `isRead` is 2 for unread and 1 for read, while `ownRow` uses 0 and 1. The two lists have
  // different clients types, so don't unify them.
  row: ({ last, ...conversation }): BusinessChatListEntry => ({
    ...partner(conversation),
    content: previewOf(last),
    isRead: conversation.participant.unread ? 2 : 1,
    createTime: recentText(last.createdAt),
  }),
  ownRow: ({ last, ...conversation }): WorkspaceChatListEntry => ({
    ...partner(conversation),
    title1: companies.first({ personId: conversation.participant.yourType === BOSS ? conversation.peer.id : '' })?.name,
    content: last.content,
    flag: last.flag,
    isRead: conversation.participant.unread ? 0 : 1,
    createTime: recentText(last.createdAt),
  }),
  // Seen from the receiver: `peerId` is the writer and `myType` the receiver's role. A boss who is
  // written to gets level 2.
  pushFor: ({ peerId, myType }, message) => ({
    title: authorOf(peerId).nickname,
    text: previewOf(message),
    payload: { type: '11', identityLevel: myType === BOSS ? 2 : 1, author: userIdIn('frs', peerId) },
    keepsText: isFile(message),
  }),
})

const { route, publicRoute } = area('frs')

route('GET chatSession/getSession', ({ me, data }) => {
  const types = [Number(data.fromType), Number(data.toType)]
  // Requires one of each role: 2 and 1 sort to "1,2", while two equal roles are refused.
  // `toSorted` copies, so `types` keeps the order needed below.
  if (types.toSorted().join() !== `${BOSS},${ENTREPRENEUR}`) throw new Refusal('会话不存在')
  return { sessionId: businessTalk.openConversation(me, types[0], data.toUserId, types[1]).sessionId }
})

/** Emojis for chats. In a message, "[0]" stands for the first one. */
const emoji =
  '😀 😄 😂 😊 😍 😘 😎 🤔 😮 😅 😭 😡 😴 🤝 👍 👏 🙏 💪 👌 ✌️ 👋 🙌 ❤️ 🌹 🎉 🎁 🔥 ⭐ 🚀 💡 📈 📉 💰 📦 🏆 ⏰ ☕ 🍵 🍻 🎂 🧧 🏮 🌞 🌙 ☔ 🍀 🌱 🐂'.split(
    ' ',
  )
publicRoute('GET chatSession/getEmoji', () => emoji)

const phrases = [
  '您好，看了您的介绍，想多了解一下项目现在的进展。',
  '方便说说您期望的合作方式吗？出资、出力还是出资源？',
  '我们可以先从一个小试点开始，合适再往下谈。',
  '这周哪天方便？我们约个时间当面聊聊。',
  '能发一份更详细的资料给我看看吗？',
  '目前最需要帮助的是哪一块？我看看能不能搭把手。',
  '您更看重短期回报，还是长期一起把事情做大？',
  '谢谢您的时间，我整理一下想法，明天回复您。',
]
// The next key wraps around: with eight phrases, 7 leads back to 0. A key that isn't a number
// finds no phrase, so the first one is used.
publicRoute('GET chatSession/getMuse', ({ data }) => {
  // Requests with the `key` of a phrase get the next one, others a random one.
  const key =
    data.key === undefined ? Math.floor(Math.random() * phrases.length) : (Number(data.key) + 1) % phrases.length
  return { key: String(key), value: phrases[key] ?? phrases[0] }
})
