/*
 * Runs the conversations between dating users, and between users and their advisers. A sent
 * message passes the access and content checks and then `deliverMessage`, which stores it, sends
 * it to both sides and pushes it to the receiver. If the receiver is an adviser, a delayed job
 * writes the answer and delivers it the same way. The friend list, the history and the loading of
 * missed messages read the same stored conversations.
 */
import type { ChatMessage, Friend } from 'contract/lnq/chat'
import type { DatingChatListEntry } from 'contract/vj/conversations'
import { withoutPictures } from 'records/stickers'
import { plainHelpFor } from '../help'
import { area, Refusal, type Data } from '../shared/request/area'
import { publishableFile, sharePaper } from '../shared/request/papers'
import { findPerson, people, personIdOf, userIdIn, type Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { marks } from '../shared/store/marks'
import { conversations, hostLists, type Message, type Participant } from '../shared/talk/talk'
import { delayedJob } from '../shared/time/jobs'
import { recentText } from '../shared/time/times'
import { adviserOf } from './advisers'
import { sendMessage } from './events'
import { hasSettled, profileOf, findReachable, requireSingle, publicProfile } from './profiles'
import { ownProfileOf } from './user'

const { route } = area('lnq')

/** Role of all participants in dating conversations. */
export const SINGLE = 1
const [TEXT, PICTURE, VOICE] = [0, 1, 3] as const
/** Maximum length of a message, in characters. Each sticker counts as about ten. */
const MAX_LENGTH = 5000
const MAX_VOICE_SECONDS = 60

/** `userType` 2 stands for advisers: teachers and customer service. */
const peerData = (personId: string) => {
  const adviser = adviserOf(personId)
  const { userId: id, nickName, headImage } = publicProfile(profileOf(personId))
  return { id, nickName, headImage, userType: adviser ? ('2' as const) : ('1' as const), teacherId: adviser?.teacherId }
}

/**
 * Stands in for the file address wherever a message is previewed. The keys also tell
 * `deliverMessage` which messages have no text of their own.
 */
const media: Record<number, string> = { [PICTURE]: '【图片】', [VOICE]: '【语音】' }
const previewOf = ({ flag, content }: Pick<Message, 'flag' | 'content'>) => media[flag] ?? content

export const datingChats = conversations({
  area: 'lnq',
  objectType: 4,
  // `isRead` and `notReadNum` come from the same counter: 2 means that something is unread, 1 that
  // nothing is.
  row: ({ participant, peer, last }): DatingChatListEntry => ({
    ...peerData(peer.id),
    type: 1,
    lastContent: last.content,
    lastMsgType: last.flag,
    isRead: participant.unread ? 2 : 1,
    notReadNum: participant.unread,
    createTime: recentText(last.createdAt),
  }),
})
// The host app expects an object for the first page of the list, and an array for older ones.
hostLists.set(4, (me, _myType, _yourType, newer) => {
  const rows = datingChats.rows(me, 0, 0, newer)
  return newer ? rows : { vos: rows }
})

/** The app needs numbers as message ids. The first 16 digits of an id are a safe integer and keep the order. */
const messageIdOf = ({ id }: Message) => Number(id.slice(0, 16))
/**
 * `tmpId` and `duration` are undefined if the message was added without them, as with the answers
 * of advisers.
 */
const messageOf = (message: Message): ChatMessage => ({
  id: messageIdOf(message),
  tmpId: message.more.tmpId,
  sendId: userIdIn('lnq', message.fromId),
  recvId: userIdIn('lnq', message.toId),
  content: message.content,
  type: message.flag as ChatMessage['type'],
  sendTime: message.createdAt,
  duration: message.more.duration,
})

/**
 * A mark has a direction: it says that the first user has added the second, not the reverse.
 */
const addedFriends = marks('dating greetings')
const openChat = (me: Person, peer: Person) => datingChats.session(me, SINGLE, peer.id, SINGLE)
function findPeer(me: Person, id: unknown): Person {
  const peer = findPerson(id)
  if (!peer || peer.id === me.id) throw new Refusal('用户不存在或已删除')
  return peer
}

const MIN_COMPLETENESS = 50
/** Throws a refusal if the profile isn't half complete or the identity isn't verified. */
function requireProfile(me: Person) {
  const { lnqPoic, authStatus } = ownProfileOf(me)
  if (Number(lnqPoic) < MIN_COMPLETENESS) throw new Refusal('请先完善个人资料')
  if (Number(authStatus) !== 1) throw new Refusal('请先完成实名认证')
}
/** Throws a refusal if the caller may not write to this user. */
export function requireChatAccess(me: Person, peer: Person) {
  const adviser = adviserOf(peer.id)
  // The adviser alone decides, so the rules below don't apply. One without `requireAccess` accepts
  // everybody.
  if (adviser) return adviser.requireAccess?.(me)
  // Advisers can always answer in an existing conversation.
  if (adviserOf(me.id) && datingChats.findParticipant(me.id, peer.id)?.lastAt) return
  requireSingle(me)
  findReachable(me, peer.id)
  // Only a first contact needs a complete, verified profile. Once the peer has been added or the
  // conversation has a message, even one from the peer, the user can go on writing.
  if (!addedFriends.has(me.id, peer.id) && !datingChats.findParticipant(me.id, peer.id)?.lastAt) requireProfile(me)
}

route('POST friend/add', ({ me, data }) => {
  const peer = findPeer(me, data.friendId)
  requireChatAccess(me, peer)
  openChat(me, peer)
  addedFriends.set(me.id, peer.id, true)
})
const MAX_FRIENDS = 1000
/** Lists the caller's friends and conversation partners. */
route('GET friend/list', ({ me }) => {
  const isSettled = hasSettled(profileOf(me.id))
  return datingChats.participantsOf(me.id, { limit: MAX_FRIENDS }).flatMap((participant): Friend | [] => {
    // While the caller isn't settled, partners who are settled are hidden. A settled caller sees
    // them all.
    if (!isSettled && hasSettled(profileOf(participant.peerId))) return []
    // A conversation without messages is listed only if the caller has added a person who still
    // exists. One with messages stays even after the peer's account is gone.
    const isAddedFriend = people.get(participant.peerId) && addedFriends.has(me.id, participant.peerId)
    if (!participant.lastAt && !isAddedFriend) return []
    const [last] = datingChats.latestMessages(participant.sessionId, { limit: 1 })
    return {
      ...peerData(participant.peerId),
      lastMessage: last && previewOf(last),
      sendTime: participant.lastAt,
      unreadCount: participant.unread,
      lastMessageFromSelf: last?.fromId === me.id,
    }
  })
})

function contentOf({ type, content, duration }: Data, me: Person) {
  // A missing or unknown type isn't refused but ends up as text below.
  const flag = Number(type)
  if (flag === PICTURE) return { flag, content: publishableFile(content, me) }
  if (flag === VOICE) {
    // Rounds and limits the length: 12.4 becomes 12, 90 becomes 60, and 0 or something that isn't
    // a number becomes 1.
    const seconds = Math.min(Math.max(1, Math.round(Number(duration)) || 1), MAX_VOICE_SECONDS)
    return { flag, content: publishableFile(content, me), duration: seconds }
  }
  const text = String(content ?? '')
  if (text.length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  return { flag: TEXT, content: text }
}

/** Sent messages, to recognise repeated requests. The id consists of the sender and `tmpId`. */
interface SentMessage extends Row {
  personId: string
  messageId: string
}
const sentMessages = table<SentMessage>('dating_sent', 'personId')

/** Stores a message and sends it to both users. */
function deliverMessage(from: Person, to: Person, content: Data): ChatMessage {
  const participant = openChat(from, to)
  // The receiver's own side of the conversation, as the first id is the owner's and the second the
  // peer's.
  const receiver = datingChats.findParticipant(to.id, from.id)
  const added = datingChats.add(participant, content)
  const message = messageOf(added)
  for (const { id } of [from, to]) {
    sendMessage(id, message)
    datingChats.refreshHost(id)
  }
  if (receiver) {
    // Describes the sender, who is the peer from the receiver's point of view.
    const { id: recvId, nickName: title, userType, teacherId } = peerData(from.id)
    const payload = { type: '17', recvId, userType, teacherId } as const
    datingChats.pushToPeer(receiver, {
      title,
      text: withoutPictures(previewOf(added)),
      payload,
      keepsText: added.flag in media,
    })
  }
  return message
}

const REPLY_DELAY_MS = 2000
const replyLater = delayedJob<{ adviserId: string; personId: string; question: string }>('dating advice', (job) => {
  // The job holds only ids, so both people are looked up when it runs. If either account has gone
  // in the meantime, no answer is sent.
  const [adviser, person] = [people.get(job.adviserId), people.get(job.personId)]
  if (!adviser || !person) return
  // Help for people in danger goes before the adviser's own answer. The `!` relies on this job
  // being queued only for advisers.
  const content = plainHelpFor(job.question) ?? adviserOf(adviser.id)!.answer(job.question, person)
  deliverMessage(adviser, person, { flag: TEXT, content })
})

route('POST message/private/send', ({ me, data }) => {
  const peer = findPeer(me, data.recvId)
  const tmpId = validText(data.tmpId, 100)
  // Contains the sender, so two users with the same `tmpId` don't get each other's message id.
  const key = `${me.id} ${tmpId}`
  // Comes before all checks, so a resend gets its id back even if the sender could no longer write
  // a new message.
  const earlier = tmpId ? sentMessages.get(key) : undefined
  if (earlier) return { id: Number(earlier.messageId) }
  // Users in danger get help without a membership.
  if (!adviserOf(peer.id) || !plainHelpFor(String(data.content))) requireChatAccess(me, peer)
  const content = contentOf(data, me)
  if (!content.content.trim()) throw new Refusal('请输入内容')
  // Lets the other user open a private picture or recording.
  sharePaper(content.content, me.id, peer.id)
  const { id } = deliverMessage(me, peer, { ...content, tmpId })
  // Recorded only after delivery, so a refused message can be sent again with the same `tmpId`.
  if (tmpId) sentMessages.add({ id: key, personId: me.id, messageId: String(id) })
  if (adviserOf(peer.id)) replyLater({ adviserId: peer.id, personId: me.id, question: content.content }, REPLY_DELAY_MS)
  return { id }
})

const participantOf = (me: Person, friendId: unknown): Participant | undefined =>
  datingChats.findParticipant(me.id, personIdOf(friendId))
/**
 * Keeps the offset an exact integer: 1e9 pages of 100 messages are 1e11.
 */
const LAST_PAGE = 1e9
function loadPage({ me, data }: { me: Person; data: Data }): ChatMessage[] {
  const participant = participantOf(me, data.friendId)
  // A size of 500 becomes 100, a negative one 1, and a missing one 20. Page 3 with 20 messages
  // then skips 40.
  const limit = Math.min(Math.max(1, Math.floor(Number(data.size)) || 20), 100)
  const offset = (Math.min(Math.max(1, Math.floor(Number(data.page)) || 1), LAST_PAGE) - 1) * limit
  return participant ? datingChats.latestMessages(participant.sessionId, { limit, offset }).map(messageOf) : []
}
route('GET message/private/history', loadPage)
route('GET message/private/historyLiebiao', loadPage)

/** How many missed messages are loaded per conversation, and for how many conversations. */
const [MAX_MISSED, MAX_CHATS] = [200, 100]
const MINUTE = 60_000
route('GET message/private/loadOfflineMessage', ({ me, data }) => {
  const lastId = Number(data.minId)
  // Written as a negation so that NaN, from a missing id, is caught along with 0 and negative
  // numbers.
  if (!(lastId > 0)) return []
  // Ids can be ahead of the clock if many are created at once.
  const from = Math.floor(lastId / 1000) - MINUTE
  // The filter on `lastAt` only spares loading quiet conversations; the one on the id is exact.
  // Messages come grouped by conversation, so the sort has to put them in order of time.
  return datingChats
    .participantsOf(me.id, { limit: MAX_CHATS })
    .filter(({ lastAt }) => lastAt > from)
    .flatMap(({ sessionId }) => datingChats.latestMessages(sessionId, { limit: MAX_MISSED }).map(messageOf))
    .filter(({ id }) => id > lastId)
    .sort((a, b) => a.id - b.id)
})
route('GET message/private/read', ({ me, data }) => {
  const participant = participantOf(me, data.friendId)
  // The host list is refreshed only if something was unread.
  if (participant && datingChats.read(participant).length) datingChats.refreshHost(me.id)
})

const welcomed = marks('dating welcomes')
route('GET user/toHello', ({ me }) => {
  // Has to be read before the mark is set, or no call would return true. The mark pairs users with
  // themselves, which makes it one per user.
  const isFirst = !welcomed.has(me.id, me.id)
  welcomed.set(me.id, me.id, true)
  return isFirst
})
