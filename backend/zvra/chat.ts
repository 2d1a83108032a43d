/*
 * Connects chats between patients and doctors to their consultations. The talk asks `row` for
 * entries of the chat list, `prepare` whether a draft may be sent, `greet` for an opening notice
 * and `pushFor` for a push message. They find the consultation through consultationWith, except
 * pushFor, which needs only the roles and the message. The first answer of a doctor also triggers
 * the payout, so sending a message can move money.
 */
import type { MedicalChatListEntry } from 'contract/vj/conversations'
import type { PushPayload } from 'contract/vj/push'
import type { ConsultChatListEntry } from 'contract/zvra/consultations'
import { CASE, ENDED, PICTURE, TEXT, VOICE } from 'records/zvra/care'
import { subdepartmentNames } from 'records/zvra/departments'
import { businessMessage, isFile, previewOf } from '../frs/chat'
import { sendHelp } from '../help/notice'
import { area } from '../shared/request/area'
import { ownPaper, sharePaper } from '../shared/request/papers'
import { authorOf, people, userIdIn } from '../shared/request/people'
import { hostLists, talk, type Message } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'
import { consultationWith, endNotice, FOLK_DOCTOR, PATIENT } from './care/conversation'
import { payOut } from './care/money'
import { careRecord, cares, extraDue } from './care/record'

const previewText = (message: Message) => (message.flag === ENDED ? '咨询已结束' : previewOf(message))

/** Conversations between patients and doctors. */
export const medicalTalk = talk({
  area: 'zvra',
  root: '/vaxi-api/zvra/websocket/',
  objectType: 3,
  message: businessMessage,
  row({ participant, peer, last }): MedicalChatListEntry & ConsultChatListEntry {
    const care = consultationWith(participant)
    // Without a consultation all three fields are undefined, and the defaults below apply: status
    // 1, an empty record id and no departments.
    const { serviceStatus, doctorName, zvraKeshiDTO } = care ? careRecord(care) : {}
    return {
      targetUserId: userIdIn('zvra', peer.id),
      targetType: participant.yourType as MedicalChatListEntry['targetType'],
      serviceStatus: serviceStatus ?? 1,
      serviceRecordId: care?.id ?? '',
      serviceRecord: care?.state === 'serving' ? '1' : '0',
      username: (participant.myType === PATIENT && doctorName) || peer.nickname,
      header: peer.header,
      keshiInfo: participant.myType === PATIENT ? subdepartmentNames(zvraKeshiDTO).join('、') : '',
      flag: last.flag as ConsultChatListEntry['flag'],
      content: previewText(last),
      isRead: participant.unread ? 2 : 1,
      notReadNum: participant.unread,
      createTime: recentText(last.createdAt),
      time1: last.createdAt,
    }
  },
  // A returned string is the reason for refusing the draft; a returned object holds fields that
  // replace those of the draft. The order of the checks matters, because payment and sharing may
  // happen only once the draft is accepted.
  prepare(draft, { personId, peerId, ...roles }) {
    const care = consultationWith({ ...roles, personId, peerId })
    const isPatient = roles.myType === PATIENT
    // After the end of a consultation, the patient's app may send one closing notice.
    const hasEndMessage = () => medicalTalk.latestMessages(roles.sessionId, { limit: 1 })[0]?.flag === ENDED
    // Must come before the check for "serving", which would refuse the notice. Looking at the
    // latest message keeps a second notice from following the first.
    if (draft.flag === ENDED && isPatient && care?.state === 'ended' && !hasEndMessage())
      return { title: '', content: '' }
    if (care?.state !== 'serving') return '咨询已结束'
    // This holds back just the patient; the doctor can go on writing while an extra fee is due.
    if (isPatient && extraDue(care)) return '请先支付追加咨询费用'
    const isFile = [PICTURE, VOICE].includes(draft.flag)
    if (!isFile && ![0, TEXT].includes(draft.flag)) return '暂不支持该消息'
    const file = isFile ? ownPaper(draft.content, people.get(personId)!) : ''
    // For pictures and voice messages the content names a file, and ownPaper returns nothing
    // usable if the sender can't send it.
    if (isFile && !file) return '文件无法发送，请重新选择'
    sharePaper(file, personId, peerId)
    if (isPatient && !isFile) sendHelp(personId, 'zvra', String(draft.content))
    // The doctor earns the patient's payment with the first answer after it.
    if (!isPatient && (care.held || !care.isAnswered)) payOut(cares.change(care.id, { isAnswered: true })!)
    return isFile ? { content: file } : {}
  },
  greet(participant) {
    const care = participant.myType === PATIENT ? undefined : consultationWith(participant)
    // Money still held after the end means that the patient's payment was never earned by an
    // answer, so the doctor's side gets the closing notice. Patients get undefined here.
    return care?.state === 'ended' && care.held ? endNotice(care) : undefined
  },
  staysOnPhones: true,
  pushFor({ peerId, myType, yourType: toshenfen }, message) {
    // Notices announce new consultations, and tell patients why one has ended.
    if (message.flag === CASE || (message.flag === ENDED && myType === PATIENT)) return
    // `myType` is the role of the person who gets the push, and the peer is the one who wrote the
    // message.
    const author = userIdIn('zvra', peerId)
    const payload: PushPayload =
      myType === PATIENT
        ? { type: '16', author, toshenfen }
        : { type: '12', author, isFolk: myType === FOLK_DOCTOR ? 1 : 0 }
    return { title: authorOf(peerId).nickname, text: previewText(message), payload, keepsText: isFile(message) }
  },
})
/** Emojis for chats. In a message, "[0]" stands for the first one. */
const emojis = '😊 🙂 😀 😅 😔 😢 😣 😷 🤒 🤕 🤧 😴 🤔 👍 👌 🙏 🤝 💪 👏 👋 ❤️ 🌹 🌞 🌙 ☕ 🍵 🍎 💊 🩹 🌡️ ⏰ ✅'.split(
  ' ',
)
// Messages refer to emojis by position, so new ones belong at the end of the list; inserting one
// earlier would change what sent messages show.
area('zvra').publicRoute('GET chatSession/getEmoji', () => emojis)

// Adds the user's conversations with doctors to the list in the host app.
hostLists.set(3, (me, _myType, _yourType, newer) => medicalTalk.rows(me, PATIENT, 0, newer))
