import type { HostServicesChatListEntry } from 'contract/vj/conversations'
import type {
  MessageFlag,
  OperationInfo,
  Party,
  ServicesChatListEntry,
  ServicesChatMessage,
  ServicesChatNotice,
} from 'contract/vq/chat'
import { area, BareResponse, Refusal } from '../shared/request/area'
import { sharePaper } from '../shared/request/papers'
import { authorOf, people, personIdOf, userIdIn } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { visiblePhone } from '../shared/person/phone-numbers'
import { talk, type Message, type Participant } from '../shared/talk/talk'
import { recentText } from '../shared/time/times'
import { companyOf, EMPLOYER, PERSONAL, canActAs, subjectOf, titlesOf } from './operation-info'
import { blockedRecruiters, canOpenResume, nameFor, nameInChats } from './resume-privacy'
import { resumeOf } from './resumes'
import { phoneFor } from './shared-phones'

const { route } = area('vq')

const WECHAT = 2
const RESUME = 3
export const UNSUITABLE = 4
const ACCEPTED = 1

/** Notices in a conversation. The app recognises them by their text. */
const MARKED_UNSUITABLE = '对方标记了不合适'
const RESUME_MISSING = '请先完善个人简历'
const RESUME_DELETED = '对方已删除附件简历'
const OFFER_ENDED = '对方已不再提供该信息'
const COMPANY_BLOCKED = '您已屏蔽这家公司，请先在隐私设置中取消屏蔽'
const SEEKER_WECHAT_MISSING = '请先在我的简历中填写微信号'
const EMPLOYER_WECHAT_MISSING = '请先在管理中心的企业信息中填写微信号'

const previews: Record<string, string> = {
  [WECHAT]: '[交换微信消息]',
  [RESUME]: '[简历消息]',
  [UNSUITABLE]: '[标记不合适]',
}
const previewOf = ({ flag, content }: Message) => previews[flag] ?? content
const attachmentOf = (personId: string) => resumeOf(personId)?.annexVitae ?? ''
/** Returns the attached résumé, titled with the job seeker's name as this reader may see it. */
function attachmentFor(readerId: string, seekerId: string) {
  const resume = resumeOf(seekerId)
  return resume?.annexVitae ? { title: nameFor(resume, readerId), content: resume.annexVitae } : undefined
}
/** Returns a recruiter's WeChat id from the company, and a job seeker's from the résumé. */
const wechatOf = (personId: string, role: number) =>
  (role === EMPLOYER ? companyOf(personId, EMPLOYER) : resumeOf(personId))?.wxCode ?? ''
const wechatMissing = (role: number) => (role === EMPLOYER ? EMPLOYER_WECHAT_MISSING : SEEKER_WECHAT_MISSING)

/** Whether the message is an open request for the viewer's résumé. */
const isAskedFor = ({ flag, isAgree, toId }: Message, { myType, personId }: Participant) =>
  flag === RESUME && isAgree === 0 && myType === PERSONAL && toId === personId

export const servicesTalk = talk({
  area: 'vq',
  root: '/vaxi-api/vqapp/websocket/',
  objectType: 1,
  phoneWith: ({ flag, fromId, toId }) => (flag === UNSUITABLE ? undefined : phoneFor(fromId, toId)),
  mayWriteFirst({ personId, myType, peerId, yourType }) {
    if (myType === PERSONAL) return yourType !== PERSONAL && canActAs(peerId, yourType)
    if (myType !== EMPLOYER || yourType !== PERSONAL) return false
    const resume = resumeOf(peerId)
    return resume !== undefined && canOpenResume(resume, personId)
  },
  message(message, viewer): ServicesChatMessage {
    const { id, title, content, flag, isAgree, fromId, toId, createdAt } = message
    return {
      id,
      title,
      flag: flag as MessageFlag,
      isAgree,
      time1: createdAt,
      content: isAskedFor(message, viewer) ? attachmentOf(toId) : content,
      fromMemberId: userIdIn('vq', fromId),
      toMemberId: userIdIn('vq', toId),
    }
  },
  row: ({ participant, peer, first, last }): ServicesChatListEntry & Pick<HostServicesChatListEntry, 'content'> => ({
    targetMemberId: userIdIn('vq', peer.id),
    targetType: participant.yourType as Party,
    operationId: participant.operationId,
    phone: visiblePhone(participant.personId, peer.id),
    header: peer.header,
    nickname: nameInChats(peer, participant.personId),
    ...titlesOf(participant),
    content: previewOf(last),
    title: last.title,
    flag: last.flag as MessageFlag,
    isRead: participant.unread ? 2 : 1,
    notReadNum: participant.unread,
    createTime: recentText(last.createdAt),
    tag: first.fromId === participant.personId ? 2 : 1,
  }),
  prepare({ flag }, { myType, personId, peerId, yourType }) {
    const isOffer = flag === WECHAT || flag === RESUME
    if (isOffer && yourType === EMPLOYER && blockedRecruiters(personId).includes(peerId)) return COMPANY_BLOCKED
    if (flag === WECHAT && !wechatOf(personId, myType)) return wechatMissing(myType)
    if (flag !== RESUME) return {}
    // Employers can only request a résumé, so their message has no attachment.
    if (myType !== PERSONAL) return { content: '' }
    return attachmentFor(peerId, personId) ?? RESUME_MISSING
  },
  accept({ flag, content: offered, fromId, toId, sessionId }) {
    const receiver: Participant = servicesTalk.participantIn(people.get(toId)!, sessionId)
    // The job seeker has blocked the company since the offer.
    if (receiver.myType === EMPLOYER && blockedRecruiters(fromId).includes(toId)) return OFFER_ENDED
    if (flag === WECHAT) {
      const title = wechatOf(toId, receiver.myType)
      return title ? { title, content: wechatOf(fromId, receiver.yourType) } : wechatMissing(receiver.myType)
    }
    // The job seeker may have replaced or deleted the file since offering it.
    const attachment = offered ? attachmentFor(toId, fromId) : attachmentFor(fromId, toId)
    if (!attachment) return offered ? RESUME_DELETED : RESUME_MISSING
    sharePaper(attachment.content, fromId, toId)
    sharePaper(attachment.content, toId, fromId)
    return attachment
  },
  noticesAfter({ flag, sessionId, fromId, toId }): { to: string; text: ServicesChatNotice['flag'] }[] {
    if (flag === UNSUITABLE) return [{ to: toId, text: MARKED_UNSUITABLE }]
    // The other user may have changed their mind since, and written again.
    const isLastWord = servicesTalk.latestFrom(toId, sessionId)?.flag === UNSUITABLE
    return isLastWord ? [{ to: fromId, text: MARKED_UNSUITABLE }] : []
  },
  pushFor({ personId, peerId, myType: shenfen, yourType: toshenfen, operationId }, message) {
    if (message.flag === UNSUITABLE) return
    // Tells the app which page to open: 2 for chats with recruiters, otherwise the receiver's role.
    const flag1 = toshenfen === EMPLOYER ? 2 : shenfen
    const conversation = { author: userIdIn('vq', peerId), shenfen, toshenfen, operationId }
    const name = nameInChats({ id: peerId, nickname: authorOf(peerId).nickname }, personId)
    const payload = { type: '2', flag1, ...conversation } as const
    return { title: name, text: previewOf(message), payload, keepsText: message.flag in previews }
  },
})

route('POST member/searchByMid', ({ me, data }) => {
  const id = personIdOf(data.mId)
  // Conversations stay readable after the other user has closed the account.
  if (!people.get(id) && !servicesTalk.findParticipant(me.id, id)) throw new Refusal('该用户不存在')
  const { nickname: name, header } = authorOf(id)
  const nickname = nameInChats({ id, nickname: name }, me.id)
  const phone = visiblePhone(me.id, id)
  return new BareResponse({
    id: userIdIn('vq', id),
    header,
    nickname,
    phone,
    positionId: String(data.positionId ?? ''),
  })
})
route('GET chat/getSession', ({ me, data }) => {
  const { fromType, toType, toMemberId, operationId } = data
  if (!canActAs(me.id, Number(fromType))) throw new Refusal('您还没有入驻该身份')
  const about = validText(operationId, 40)
  const { sessionId } = servicesTalk.openConversation(me, Number(fromType), toMemberId, Number(toType), about)
  return { sessionId }
})
// The app reports to whom the user has written. This backend doesn't use it.
route('POST jobExpect/addPutData', () => null)
route('GET chat/getChatOperationInfo', ({ me, data }): OperationInfo => {
  const participant = servicesTalk.participantIn(me, data.sessionId)
  const [seeker, employer] = participant.myType === PERSONAL ? [me.id, participant.peerId] : [participant.peerId, me.id]
  const currentWechat = (id: string) => wechatOf(id, id === me.id ? participant.myType : participant.yourType)
  // A résumé that was replaced since can be sent again, and so can WeChat ids if one was missing or has changed.
  const isOutdated = ({ flag, isAgree, title, content, fromId, toId }: Message) =>
    flag === RESUME
      ? content && content !== attachmentOf(seeker)
      : isAgree === ACCEPTED &&
        !(title && content && title === currentWechat(toId) && content === currentWechat(fromId))
  // Returns 1 if a request with this `flag` was accepted, or if `by` has sent one that is unanswered.
  const exchanged = (flag: number, by: string) =>
    servicesTalk
      .messages(participant.sessionId, flag)
      .filter((message) => !isOutdated(message))
      .some(({ isAgree, fromId }) => isAgree === ACCEPTED || (!isAgree && fromId === by))
      ? 1
      : 0
  const hasMarked = (by: string) => (servicesTalk.hasSent(by, participant.sessionId, UNSUITABLE) ? 1 : 0)
  return {
    ...subjectOf(participant),
    flag1: exchanged(RESUME, seeker),
    flag11: exchanged(RESUME, employer),
    flag2: exchanged(WECHAT, seeker),
    flag22: exchanged(WECHAT, employer),
    flag3: hasMarked(seeker),
    flag33: hasMarked(employer),
  }
})
