/*
 * Carries the chat between relatives and in family groups. Messages and withdrawals arrive over a
 * socket, are stored, and go out to all participants of the conversation, with push messages for
 * the others; history, read marks and the list of conversations are plain requests. Each person
 * has a `Participant` row of their own per conversation, with their own unread count, and
 * `frameOf` builds each message from that person's point of view. Changes to messages or read
 * marks also refresh the conversation list in the host app.
 */
import type { FamilyConversation, FamilyMessage } from 'contract/kvr/chat'
import type { FamilyChatListEntry } from 'contract/vj/conversations'
import { changePushes } from '../phone'
import { area, BareResponse, Refusal, type Data } from '../shared/request/area'
import { authorOf, findPerson, personIdOf, userIdIn, type Person } from '../shared/request/people'
import { push, socket } from '../shared/request/sockets'
import { between } from '../shared/store'
import { pushMessage, removePushMessages } from '../shared/talk/notices'
import { hostLists, CONVERSATIONS_PER_PAGE, pageWithHasOlder, refreshHostList } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'
import { groupRow, participantIn } from './groups'
import { areRelatives } from './relatives'
import {
  addMessage,
  markRead,
  storedMessages,
  participants,
  startConversation,
  conversationId,
  type MessageRow,
  type Participant,
} from './conversations'

const { route } = area('kvr')

const SOCKET_PATH = '/vaxi-api/qpapi/chat/:me'
/** Id of this mini-app in the host app's list of conversations. */
const OBJECT_TYPE = 5
const PAGE_SIZE = 20
const MAX_LENGTH = 2000
/** How long messages can be withdrawn: three minutes, plus ten seconds for the request. */
const RECALL_MS = 180_000 + 10_000

/** Returns a message as the participant's phone gets it. If it was withdrawn, only its sender still gets the text. */
function frameOf(message: MessageRow, { personId, peerId, groupId }: Participant): FamilyMessage {
  const { messageId, fromId, type, payload, recalled, createdAt: timestamp } = message
  // Decides the receiver in private chats: the peer for the user's own messages, the user for
  // those of the peer. It also lets senders keep the text they have withdrawn.
  const isMine = fromId === personId
  const { nickname: name, header: avatar } = authorOf(fromId)
  const content = recalled && !isMine ? { type: 'text', payload: { text: '' } } : { type, payload }
  return {
    ...(content as Pick<FamilyMessage & { type: 'text' }, 'type' | 'payload'>),
    messageId,
    senderId: userIdIn('kvr', fromId),
    timestamp,
    status: 'success',
    recalled,
    ...(groupId
      ? {
          groupId,
          senderData: { name: participants.first({ talk: groupId, personId: fromId })?.nickname || name, avatar },
        }
      : { receiverId: userIdIn('kvr', isMine ? peerId : personId) }),
  }
}
/**
 * Includes the sender, whose phone learns from this frame that the message was stored. Frames are
 * built for each participant, because receiver and visible text can differ.
 */
function sendToAll(talk: string, frame: (participant: Participant) => object) {
  for (const participant of participants.find({ talk })) {
    push(participant.personId, SOCKET_PATH, () => frame(participant))
    refreshHostList(participant.personId, OBJECT_TYPE)
  }
}

/** Returns the conversation's id, or `undefined` if the user may not write there. */
function conversationFor(me: Person, { groupId, receiverId }: Data): string | undefined {
  // A group id takes precedence over a receiver. For groups, membership is enough; for private
  // chats, the two must be relatives at the time of sending.
  if (groupId) return participantIn(groupId, me)?.talk
  const peer = findPerson(receiverId)
  return peer && areRelatives(me.id, peer.id) ? startConversation(me.id, peer.id) : undefined
}
/**
 * Ends in one of three ways: a repeated message is confirmed again, an unacceptable one goes back
 * to its sender with the status "fail", and a new one is stored and sent to all participants.
 */
function receive(me: Person, frame: Data, send: (frame: object) => void) {
  const messageId = String(frame.messageId ?? '')
  const text = frame.type === 'text' ? String(frame.payload?.text ?? '') : ''
  // `conversationFor` is called last because it can start a conversation, which shouldn't happen
  // for a blank text or an unusable id. Ids may have up to 49 characters.
  const talk = messageId && messageId.length < 50 && text.trim() ? conversationFor(me, frame) : undefined
  // Searches by id alone, whoever sent the message, so that another person's id is noticed too.
  const storedMessage = storedMessages.find(messageId)
  const ownParticipant =
    storedMessage?.fromId === me.id && participants.first({ talk: storedMessage.talk, personId: me.id })
  // The phone has repeated a stored message after a lost connection: confirm it again.
  if (ownParticipant) return send(frameOf(storedMessage!, ownParticipant))
  // Refuse messages with an existing id, too, as phones would replace the earlier message.
  if (!talk || storedMessage || text.length > MAX_LENGTH)
    return send({ ...frame, senderId: userIdIn('kvr', me.id), status: 'fail' })
  // Store first: the frames, unread counts and push messages below all build on the stored
  // message.
  const message = addMessage(talk, me.id, { type: 'text', payload: { text } }, { messageId })
  sendToAll(talk, (participant) => frameOf(message, participant))
  for (const participant of participants.find({ talk })) {
    const { id: about, personId, groupId } = participant
    if (personId === me.id) continue
    const { title, text } = pushTexts(message, participant)
    if (groupId) {
      // In a busy group, each message would be too much.
      pushMessage(personId, title, text, { type: '15', shuju: groupId }, { about, isFirstOnly: true })
    } else {
      // Private push messages carry the number of unread messages, whereas a group's announce only
      // the first.
      const unread = storedMessages.unread(participant).length
      pushMessage(personId, title, text, { type: '15', author: userIdIn('kvr', me.id) }, { about, unread })
    }
  }
}
/**
 * Line breaks are stored as "</br>" and become spaces here: "Hi</br>Mum" is shown as "Hi Mum".
 */
function pushTexts({ fromId, payload }: MessageRow, { groupId }: Participant) {
  const { nickname } = authorOf(fromId)
  const text = 'text' in payload ? payload.text.replaceAll('</br>', ' ') : ''
  return { title: groupId ? `${nickname}（群聊）` : nickname, text }
}
function recall(me: Person, { messageId }: Data, send: (frame: object) => void) {
  // Finds only the user's own messages, so nobody can withdraw what others wrote. Unknown or
  // already withdrawn messages are ignored without an answer.
  const message = storedMessages.findOwn(me.id, String(messageId))
  const participant = message && participants.first({ talk: message.talk, personId: me.id })
  if (!message || !participant || message.recalled) return
  // Too late to withdraw: send the message again, so that it reappears.
  if (Date.now() - message.createdAt > RECALL_MS) return send(frameOf(message, participant))
  // Must come before the loop, which decides by the messages still unread after the withdrawal:
  // with none left, the push message goes away; otherwise it shows another message. A group's push
  // then shows the oldest unread message, a private one the newest together with the count.
  storedMessages.recall(message.id)
  for (const receiver of participants.find({ talk: message.talk })) {
    const { id: about, groupId } = receiver
    const unread = storedMessages.unread(receiver)
    if (!unread.length) removePushMessages(about)
    // In groups, most push messages are about another message.
    else if (groupId) changePushes(about, pushTexts(unread[0], receiver), pushTexts(message, receiver).text)
    else changePushes(about, { ...pushTexts(unread.at(-1)!, receiver), unread: unread.length })
  }
  const groupId = participant.groupId || undefined
  // All participants get the same frame, which holds only the id and not the text.
  sendToAll(message.talk, () => ({ action: 'recall', messageId: message.messageId, groupId }))
}

// Users can open only the socket with their own id in its path; for other ids the connection is
// turned down. Frames with an action other than "recall" are ignored.
socket(SOCKET_PATH, ({ me, params: [id], send }) => {
  if (id !== userIdIn('kvr', me.id)) return false
  return {
    message(frame) {
      if (frame.action === 'recall') recall(me, frame, send)
      else if (!frame.action) receive(me, frame, send)
    },
  }
})

/**
 * `before` is a time in milliseconds for paging backwards. Missing or unreadable values become 0.
 * Without a participant, the history is empty.
 */
const history = (participant: Participant | undefined, before: unknown, limit: number, since?: number) =>
  participant
    ? storedMessages
        .before(participant.talk, Number(before) || 0, limit, since)
        .map((message) => frameOf(message, participant))
    : []
// Also finds the conversation if the relative's account was deleted.
const participantWith = (me: Person, relative: unknown) =>
  participants.first({ talk: conversationId(me.id, personIdOf(relative)), personId: me.id })

// The limit is kept between 1 and 100: 500 becomes 100, -5 becomes 1, and a missing limit or 0
// becomes 20.
route('GET chat/privateHistory', ({ me, data }) =>
  history(
    participantWith(me, data.friendId),
    data.lastTimestamp,
    Math.min(Math.max(1, Number(data.limit) || PAGE_SIZE), 100),
  ),
)
route('GET chat/history', ({ me, data }) => {
  const participant = participantIn(data.groupId, me)
  if (!participant) throw new Refusal('您不在该群聊中')
  // Members can't read what was written before they joined.
  return history(participant, data.last, PAGE_SIZE, participant.createdAt)
})
route('GET chat/readMessage', ({ me, data }) => {
  // The request contains either `groupId` or `receiverId`. The other field is missing, empty or "null".
  const participant = participantIn(data.groupId, me) ?? participantWith(me, data.receiverId)
  // With nothing unread, there is no mark to change and no list to refresh.
  if (!participant?.unread) return
  markRead(participant)
  refreshHostList(me.id, OBJECT_TYPE)
})

/**
 * Leaves out conversations that were started but have no message yet, whose `lastAt` is below 1.
 * `rowOf` relies on this, as it takes the last message for granted.
 */
const HAS_MESSAGES = between(1, Number.MAX_SAFE_INTEGER)
const startedConversations = (personId: string, limit: number, offset = 0) =>
  participants.find({ personId, lastAt: HAS_MESSAGES }, { by: 'lastAt', newest: true, limit, offset })
function rowOf(participant: Participant): FamilyConversation {
  // Goes through `frameOf`, so the list hides the text of a message withdrawn by somebody else
  // just as the chat does.
  const last = storedMessages.last(participant.talk)!
  const { type, recalled, timestamp, senderId, payload } = frameOf(last, participant)
  const { nickname, header } = authorOf(participant.peerId)
  const group = participant.groupId ? groupRow(participant.groupId) : undefined
  return {
    id: group?.id ?? userIdIn('kvr', participant.peerId),
    isGroup: Boolean(group),
    name: group ? group.qunName || group.qunChengYuanName : nickname,
    avatar: group?.icon ?? header,
    content: 'text' in payload ? payload.text.replaceAll('</br>', '') : `[${type}]`,
    type,
    recalled,
    timestamp,
    senderId,
    unreadNum: participant.unread,
  }
}
// Asks for at most 1000 conversations, those with the newest messages first.
route('GET chat/getUserConversationList', ({ me }) => new BareResponse(startedConversations(me.id, 1000).map(rowOf)))

/**
 * The label for text is empty, so that the `||` below falls through to the message itself.
 */
const TYPE_LABELS = { text: '', image: '[图片消息]', video: '[视频消息]', audio: '[语音消息]', file: '[文件消息]' }
// Reads one conversation more than fits on a page, which is enough to tell whether there are older
// ones.
hostLists.set(OBJECT_TYPE, ({ id: personId }, _myType, _yourType, offset = 0) =>
  pageWithHasOlder(
    CONVERSATIONS_PER_PAGE,
    startedConversations(personId, CONVERSATIONS_PER_PAGE + 1, offset),
    (participant): FamilyChatListEntry => {
      // `recalled` is checked before the content, because for the others a withdrawn message has a
      // blank text.
      const { id, isGroup, avatar, name, content, type, recalled, unreadNum } = rowOf(participant)
      return {
        id,
        isGroup,
        avatar,
        name,
        content: recalled ? '撤回了一条消息' : TYPE_LABELS[type] || content,
        isRead: unreadNum ? 2 : 1,
        notReadNum: unreadNum,
        createTime: recentText(participant.lastAt),
      }
    },
  ),
)
