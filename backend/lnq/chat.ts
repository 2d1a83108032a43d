import type { ChatMessage, Friend } from 'contract/lnq/chat'
import type { DatingChatListEntry } from 'contract/vj/conversations'
import { withoutPictures } from 'records/stickers'
import { area, Refusal, type Data } from '../shared/request/area'
import { publishableFile, sharePaper } from '../shared/request/papers'
import { findPerson, people, personIdOf, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { crisisHelp } from '../shared/talk/distress'
import { pushMessage } from '../shared/talk/notices'
import { conversations, hostLists, type Message, type Participant } from '../shared/talk/talk'
import { delayedJob } from '../shared/time/jobs'
import { recentText } from '../shared/time/times'
import { adviserBy } from './advisers'
import { sendMessage } from './events'
import { hasSettled, profileOf, reachable, requireSearching, seen } from './profiles'
import { ownProfileOf } from './user'

const { route } = area('lnq')

/** Role of all participants, because dating conversations have only one. */
export const SINGLE = 1
const [TEXT, PICTURE, VOICE] = [0, 1, 3] as const
/** Maximum length, in characters. Each sticker takes several. */
const MAX_LENGTH = 5000
const LONGEST_VOICE = 60

/** Returns data of a conversation partner. `userType` is 2 for advisers: teachers and customer service. */
const rowOf = (personId: string) => {
  const adviser = adviserBy(personId)
  const { userId: id, nickName, headImage } = seen(profileOf(personId))
  return { id, nickName, headImage, userType: adviser ? ('2' as const) : ('1' as const), teacherId: adviser?.teacherId }
}

const media: Record<number, string> = { [PICTURE]: '【图片】', [VOICE]: '【语音】' }
const previewOf = ({ flag, content }: Pick<Message, 'flag' | 'content'>) => media[flag] ?? content

/** Conversations of the dating mini-app. */
export const datingTalk = conversations({
  area: 'lnq',
  objectType: 4,
  row: ({ participant, peer, last }): DatingChatListEntry => ({
    ...rowOf(peer.id),
    type: 1,
    lastContent: last.content,
    lastMsgType: last.flag,
    isRead: participant.unread ? 2 : 1,
    notReadNum: participant.unread,
    createTime: recentText(last.createdAt),
  }),
})
// The host app expects the complete list in `vos`, but an update as a plain array.
hostLists.set(4, (me, _myType, _yourType, newer) => {
  const rows = datingTalk.rows(me, 0, 0, newer)
  return newer ? rows : { vos: rows }
})

/** Phones need numbers as message ids. The first 16 digits of an id are a safe integer and always increase. */
const numberOf = ({ id }: Message) => Number(id.slice(0, 16))
const messageOf = (message: Message): ChatMessage => ({
  id: numberOf(message),
  tmpId: message.more.tmpId,
  sendId: userIdIn('lnq', message.fromId),
  recvId: userIdIn('lnq', message.toId),
  content: message.content,
  type: message.flag as ChatMessage['type'],
  sendTime: message.createdAt,
  duration: message.more.duration,
})

/** Users whom a user has added as a friend before the first message. */
const greeted = marks('dating greetings')
const seatWith = (me: Person, peer: Person) => datingTalk.session(me, SINGLE, peer.id, SINGLE)
function peerBy(me: Person, id: unknown): Person {
  const peer = findPerson(id)
  if (!peer || peer.id === me.id) throw new Refusal('用户不存在或已删除')
  return peer
}

const COMPLETE = 50
/**
 * Refuses users whose profile is less than half complete or whose identity isn't verified. They can't start a
 * conversation with another member.
 */
function requireProfile(me: Person) {
  const { lnqPoic, authStatus } = ownProfileOf(me)
  if (Number(lnqPoic) < COMPLETE) throw new Refusal('请先完善个人资料')
  if (Number(authStatus) !== 1) throw new Refusal('请先完成实名认证')
}
/**
 * Refuses if the caller may not write to this user, for example because one of them is no longer single. Advisers have
 * their own conditions.
 */
export function requireTalk(me: Person, peer: Person) {
  const adviser = adviserBy(peer.id)
  if (adviser) return adviser.admit?.(me)
  // Advisers can continue any conversation. To start one, they have to meet the same conditions as other members.
  if (adviserBy(me.id) && datingTalk.findParticipant(me.id, peer.id)?.lastAt) return
  requireSearching(me)
  reachable(me, peer.id)
  if (!greeted.has(me.id, peer.id) && !datingTalk.findParticipant(me.id, peer.id)?.lastAt) requireProfile(me)
}

route('POST friend/add', ({ me, data }) => {
  const peer = peerBy(me, data.friendId)
  requireTalk(me, peer)
  seatWith(me, peer)
  greeted.set(me.id, peer.id, true)
})
const MAX_FRIENDS = 1000
/** Returns the conversations. Users who are no longer single disappear from others' lists, but keep their own. */
route('GET friend/list', ({ me }) => {
  const isSettled = hasSettled(profileOf(me.id))
  return datingTalk.participantsOf(me.id, { limit: MAX_FRIENDS }).flatMap((participant): Friend | [] => {
    if (!isSettled && hasSettled(profileOf(participant.peerId))) return []
    const isGreeted = people.get(participant.peerId) && greeted.has(me.id, participant.peerId)
    if (!participant.lastAt && !isGreeted) return []
    const [last] = datingTalk.latestMessages(participant.sessionId, { limit: 1 })
    return {
      ...rowOf(participant.peerId),
      lastMessage: last && previewOf(last),
      sendTime: participant.lastAt,
      unreadCount: participant.unread,
      lastMessageFromSelf: last?.fromId === me.id,
    }
  })
})

function contentOf({ type, content, duration }: Data, me: Person) {
  const flag = Number(type)
  if (flag === PICTURE) return { flag, content: publishableFile(content, me) }
  if (flag === VOICE) {
    const seconds = Math.min(Math.max(1, Math.round(Number(duration)) || 1), LONGEST_VOICE)
    return { flag, content: publishableFile(content, me), duration: seconds }
  }
  const text = String(content ?? '')
  if (text.length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  return { flag: TEXT, content: text }
}

/** A sent message, by its sender and the id that the phone gave it, so that a repeated request isn't stored twice. */
interface Sent extends Row {
  personId: string
  messageId: string
}
const sent = table<Sent>('dating_sent', 'personId')

/**
 * Adds a message and sends it to both users. The receiver also gets a push message, but only for the first unread
 * message.
 */
function sayInDating(from: Person, to: Person, known: Data): ChatMessage {
  const added = datingTalk.add(seatWith(from, to), known)
  const message = messageOf(added)
  for (const { id } of [from, to]) {
    sendMessage(id, message)
    datingTalk.refreshHost(id)
  }
  if (datingTalk.findParticipant(to.id, from.id)?.unread === 1) {
    const { id: recvId, nickName, userType, teacherId } = rowOf(from.id)
    pushMessage(to.id, nickName, withoutPictures(previewOf(added)), { type: '17', recvId, userType, teacherId })
  }
  return message
}

const ANSWERED_AFTER = 2000
const answer = delayedJob<{ adviserId: string; personId: string; question: string }>('dating advice', (job) => {
  const [adviser, person] = [people.get(job.adviserId), people.get(job.personId)]
  if (!adviser || !person) return
  // These chats don't support Markdown.
  const help = crisisHelp(job.question)?.replaceAll('**', '')
  const content = help ?? adviserBy(adviser.id)!.answer(job.question, person)
  sayInDating(adviser, person, { flag: TEXT, content })
})

route('POST message/private/send', ({ me, data }) => {
  const peer = peerBy(me, data.recvId)
  const tmpId = validText(data.tmpId, 100)
  const key = `${me.id} ${tmpId}`
  const before = tmpId ? sent.get(key) : undefined
  if (before) return { id: Number(before.messageId) }
  requireTalk(me, peer)
  const content = contentOf(data, me)
  if (!content.content.trim()) throw new Refusal('请输入内容')
  // Pictures in a chat are only visible to both participants.
  sharePaper(content.content, me.id, peer.id)
  const { id } = sayInDating(me, peer, { ...content, tmpId })
  if (tmpId) sent.add({ id: key, personId: me.id, messageId: String(id) })
  if (adviserBy(peer.id)) answer({ adviserId: peer.id, personId: me.id, question: content.content }, ANSWERED_AFTER)
  return { id }
})

/** Returns the caller's entry in a conversation, or `undefined` if there is none. */
const seatOf = (me: Person, friendId: unknown): Participant | undefined =>
  datingTalk.findParticipant(me.id, personIdOf(friendId))
const LAST_PAGE = 1e9
function page({ me, data }: { me: Person; data: Data }): ChatMessage[] {
  const participant = seatOf(me, data.friendId)
  const limit = Math.min(Math.max(1, Math.floor(Number(data.size)) || 20), 100)
  const offset = (Math.min(Math.max(1, Math.floor(Number(data.page)) || 1), LAST_PAGE) - 1) * limit
  return participant ? datingTalk.latestMessages(participant.sessionId, { limit, offset }).map(messageOf) : []
}
route('GET message/private/history', page)
route('GET message/private/historyLiebiao', page)

/** Maximum number of missed messages to load per conversation, and of conversations to look through. */
const [MOST_MISSED, MOST_TALKS] = [200, 100]
const MINUTE = 60_000
route('GET message/private/loadOfflineMessage', ({ me, data }) => {
  const last = Number(data.minId)
  // `minId` is 0 on phones without messages. They load each conversation separately.
  if (!(last > 0)) return []
  // Ids can be ahead of the clock if many are created at once, so start a minute earlier.
  const from = Math.floor(last / 1000) - MINUTE
  return datingTalk
    .participantsOf(me.id, { limit: MOST_TALKS })
    .filter(({ lastAt }) => lastAt > from)
    .flatMap(({ sessionId }) => datingTalk.latestMessages(sessionId, { limit: MOST_MISSED }).map(messageOf))
    .filter(({ id }) => id > last)
    .sort((a, b) => a.id - b.id)
})
route('GET message/private/read', ({ me, data }) => {
  const participant = seatOf(me, data.friendId)
  if (participant && datingTalk.read(participant).length) datingTalk.refreshHost(me.id)
})

const welcomed = marks('dating welcomes')
/** Returns `true` for a user's first request only. */
route('GET user/toHello', ({ me }) => {
  const isFirst = !welcomed.has(me.id, me.id)
  welcomed.set(me.id, me.id, true)
  return isFirst
})
