/*
 * Handles invitations to become relatives and to join halls, from sending to answering. Users with
 * an account get a row in invitations at once; for other phone numbers a row waits in
 * smsInvitations until somebody with that number opens their list. An invitation starts in state 0
 * and is answered once, with 1 to accept or 2 to decline. Hall invitations depend on the sender's
 * role, which can change in the meantime, so canManage is asked again on delivery, on a repeated
 * invitation and on acceptance.
 */
import type { Invitation } from 'contract/kvr/notices'
import { findByPhone } from '../shared/person/phone-numbers'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { idsFromJson } from '../shared/request/validation'
import { oneOf, table, type Row } from '../shared/store'
import { countedFor } from '../shared/store/expiring-map'
import { mayNotifyOfInvitation, notify, pushMessage, removePushMessages } from '../shared/talk/notices'
import { DAY } from '../shared/time/paid-periods'
import { timeText } from '../shared/time/times'
import { hallName, requireAltar, type HallKind } from './altars'
import { canManage, join, membershipIn, requireManager, wasRemoved, onHallDeletion } from './members'
import { areRelatives, foundUserOf, makeRelatives, privacy, requireUser } from './relatives'

const { route } = area('kvr')

interface InvitationRow extends Row {
  /** The invited user. */
  personId: string
  fromId: string
  type: Invitation['type']
  /** Id of the hall, empty for invitations to become relatives. */
  hallId: string
  state: Invitation['state']
  /**
   * Independent of the state: opening the list entry sets it without an answer, while an answer
   * sets both.
   */
  seen: boolean
}
const invitations = table<InvitationRow>('kin_invitations', 'personId', 'fromId', 'hallId')
const RELATIVE_TYPE = 11
/**
 * The type records the kind of hall, so an ancestral invitation (13) answered through the memorial
 * path is refused.
 */
const hallTypes = { memorial: 12, ancestral: 13 } as const
/** An invitation for a phone number without an account. */
interface SmsInvitation extends Row {
  phone: string
  hallId: string
  kind: HallKind
  fromId: string
}
const smsInvitations = table<SmsInvitation>('hall_awaited', 'phone', 'hallId')
onHallDeletion((hallId) => {
  // Runs before the rows are removed, because the subjects of the messages are built from them.
  for (const invitation of invitations.find({ hallId })) removePushMessages(subjectOf(invitation))
  invitations.remove({ hallId })
  smsInvitations.remove({ hallId })
})

/**
 * Adds a row without looking for an open one, as does inviteToHall. The callers here check for
 * duplicates first.
 */
export const inviteRelative = (fromId: string, personId: string, createdAt?: number) =>
  invitations.add({ personId, fromId, type: RELATIVE_TYPE, hallId: '', state: 0, seen: false, createdAt })
export const inviteToHall = (kind: HallKind, hallId: string, fromId: string, personId: string, createdAt?: number) =>
  invitations.add({ personId, fromId, type: hallTypes[kind], hallId, state: 0, seen: false, createdAt })

/** The subject of push messages: one for all halls to which somebody invites the same user. */
const subjectOf = ({ id, type, fromId, personId }: InvitationRow) =>
  type === RELATIVE_TYPE ? id : `halls of ${fromId} for ${personId}`

/** Marks an invitation as seen, and stores the answer if there is one. */
function markSeen(invitation: InvitationRow, answer: Partial<Pick<InvitationRow, 'state'>> = {}) {
  // Without an answer the spread adds nothing and the state stays as it was.
  invitations.change(invitation.id, { ...answer, seen: true })
  removePushMessages(subjectOf(invitation))
}

/** Adds the valid invitations that the phone number got before the user had an account. */
function deliverSmsInvitations({ id: personId, phone }: Person) {
  for (const { id, hallId, kind, fromId } of smsInvitations.find({ phone })) {
    // Removed before the checks, so each waiting row is tried once, whether or not it leads to an
    // invitation. If two senders wait for the same hall, isInvited finds the first one's new
    // invitation and the second is dropped.
    smsInvitations.remove({ id })
    if (canManage(hallId, fromId) && !membershipIn(hallId, personId) && !isInvited(hallId, personId))
      inviteToHall(kind, hallId, fromId, personId)
  }
}
route('POST invite/searchList', ({ me }) => {
  // Comes before the search so that newly delivered invitations are already in this answer.
  deliverSmsInvitations(me)
  return invitations.find({ personId: me.id }, { newest: true }).flatMap((invitation) => {
    const { id, fromId, type, hallId, state, seen, createdAt } = invitation
    const from = people.get(fromId)
    // Leaves out invitations whose sender no longer exists.
    if (!from) return []
    // The phone number is shown only if the sender is already a relative. requireAltar would fail
    // the whole list for a missing hall, so this relies on onHallDeletion removing the invitations
    // along with the hall.
    return {
      id,
      type,
      state,
      userId: userIdIn('kvr', fromId),
      name: from.nickname,
      account: areRelatives(me.id, fromId) ? from.phone : '',
      icon: from.header,
      createTime: timeText(createdAt),
      tixing: seen ? '1' : '0',
      ...(hallId && { ji_si_tang_id: hallId, ji_si_tang_name: requireAltar(hallId).name }),
    }
  })
})
route('GET invite/updateList', ({ me, data }) => {
  // Searching by personId as well makes ids of other users' invitations match nothing.
  for (const invitation of invitations.find({ personId: me.id, id: oneOf(idsFromJson(data.id)) })) markSeen(invitation)
})

/**
 * Notifies only the inviter, since the accepting user gets the result of their own request.
 */
function becomeRelatives(inviterId: string, me: Person) {
  makeRelatives(inviterId, me.id)
  const text = `${me.nickname}已成为您的亲友`
  notify(inviterId, 'kvr', '亲友团', text, { opens: { type: '15', author: userIdIn('kvr', me.id) } })
}

route('GET invite/addInvite', ({ me, data }) => {
  const { id } = requireUser(data.beInviteUser)
  if (id === me.id) throw new Refusal('不能添加自己')
  if (areRelatives(me.id, id)) throw new Refusal('对方已是您的亲友')
  // The other user has already sent a request to the caller, so accept that one.
  const reverseInvitation = invitations.first({ personId: me.id, fromId: id, type: RELATIVE_TYPE, state: 0 })
  // Without this, both users would hold an open invitation from each other.
  if (reverseInvitation) {
    markSeen(reverseInvitation, { state: 1 })
    becomeRelatives(id, me)
    return new Reply('对方也邀请了您，你们已成为亲友')
  }
  // Checked only after the reverse invitation, so someone who invited the caller can be accepted
  // even if this would refuse them.
  if (privacy.of(id).sousuo || !foundUserOf(me, id)) throw new Refusal('对方不可添加')
  // Inviting again while an invitation is open adds no row and no message, but gives the same
  // reply.
  if (!invitations.first({ personId: id, fromId: me.id, type: RELATIVE_TYPE, state: 0 })) {
    // The invitation's id is also its subject in subjectOf, which lets markSeen remove this
    // message later.
    const { id: about } = inviteRelative(me.id, id)
    if (mayNotifyOfInvitation('relatives', me.id, id))
      pushMessage(id, '亲友邀请', `${me.nickname}邀请您加入TA的亲友团`, { type: '14' }, { about })
  }
  return new Reply('邀请已发送，请等待对方同意')
})
route('GET invite/updateInvite', ({ me, data }) => {
  const invitation = requireOwn(invitations, data.id, me)
  const { fromId, type, state } = invitation
  const answer = Number(data.state)
  if (type !== RELATIVE_TYPE || (answer !== 1 && answer !== 2)) throw new Refusal('请求有误，请重试')
  // Sending the same answer twice, as after a lost response, does nothing. A different one, such
  // as 2 after 1, is refused below.
  if (state === answer) return
  if (state) throw new Refusal('该邀请已处理')
  markSeen(invitation, { state: answer })
  if (answer === 1) becomeRelatives(requireUser(fromId).id, me)
})

const ALREADY_INVITED = '已邀请过，请等待对方同意'
/** Whether the user can still accept an invitation. Removes those whose sender has lost the right to invite. */
function isInvited(hallId: string, personId: string) {
  for (const { id, fromId } of invitations.find({ personId, hallId, state: 0 })) {
    if (canManage(hallId, fromId)) return true
    // Callers add a new invitation when the result is false; the invalid one would otherwise stay
    // in the user's list beside it.
    invitations.remove({ id })
  }
  return false
}

/** Invites the caller, who has opened a shared link. Only links from managers and the creator are valid. */
function inviteByLink(kind: HallKind, hallId: string, inviterId: unknown, me: Person) {
  const from = findPerson(inviterId)
  // Removed users can't return by link. A manager has to invite them by phone number, and join
  // then clears the removal.
  if (!from || !canManage(hallId, from.id) || wasRemoved(hallId, me.id)) throw new Refusal('该邀请已失效')
  if (isInvited(hallId, me.id)) return new Reply(ALREADY_INVITED)
  // Opening the link doesn't make the user a member yet; they still have to accept this
  // invitation.
  inviteToHall(kind, hallId, from.id, me.id)
  return new Reply('操作成功')
}

const NO_ACCOUNT = 400
const smsCounts = countedFor(DAY)
/**
 * Serves two cases: a manager invites a phone number, or a user who opened a shared link sends
 * their own number, with the inviter in userId.
 */
function inviteByPhone(kind: HallKind, { id, phone: givenPhone, userId }: Data, me: Person) {
  const altar = requireAltar(id)
  const { hallId } = altar
  if (altar.kind !== kind) throw new Refusal('请求有误，请重试')
  const phone = String(givenPhone).trim()
  // Has to precede requireManager, which would refuse the link's user for not being a member.
  if (phone === me.phone && !membershipIn(hallId, me.id)) return inviteByLink(kind, hallId, userId, me)
  requireManager(hallId, me)
  const person = findByPhone(phone, me)
  if (!person) {
    const senders = smsInvitations.find({ phone, hallId }).map(({ fromId }) => fromId)
    // One waiting row is enough while its sender can still manage the hall. If all earlier senders
    // have lost that right, the caller's row is added, as theirs would be dropped on delivery.
    if (!senders.some((fromId) => canManage(hallId, fromId))) smsInvitations.add({ phone, hallId, kind, fromId: me.id })
    // With this code and one of these messages, the app offers to send a text message.
    return new Reply(
      smsCounts.add(`${hallId} ${phone}`) > 1 ? '重新发送邀请' : '发送邀请短信',
      null,
      undefined,
      NO_ACCOUNT,
    )
  }
  if (membershipIn(hallId, person.id)) throw new Refusal('对方已是成员')
  if (isInvited(hallId, person.id)) return new Reply(ALREADY_INVITED)
  const about = subjectOf(inviteToHall(kind, hallId, me.id, person.id))
  // Decides only about the push message; the invitation is already stored and appears in the list
  // either way.
  if (mayNotifyOfInvitation(hallId, me.id, person.id)) {
    const text = `${me.nickname}邀请您加入${hallName(altar)}`
    pushMessage(person.id, '祠堂邀请', text, { type: '14', hall: 1 }, { about, isFirstOnly: true })
  }
  return new Reply('邀请已发送，请等待对方同意')
}
route('GET JST/addInviteJST', ({ me, data }) => inviteByPhone('memorial', data, me))
route('GET ct/addInviteCT', ({ me, data }) => inviteByPhone('ancestral', data, me))

/**
 * Takes the same steps as invite/updateInvite, but for halls: the type must fit the path, and
 * repeating an answer changes nothing.
 */
function answerHallInvitation(kind: HallKind, invitationId: unknown, answer: number, me: Person) {
  const invitation = requireOwn(invitations, invitationId, me)
  const { fromId, type, hallId, state } = invitation
  if (type !== hallTypes[kind] || (answer !== 1 && answer !== 2)) throw new Refusal('请求有误，请重试')
  if (state === answer) return
  if (state) throw new Refusal('该邀请已处理')
  // The sender may have lost the right to invite since then.
  if (answer === 1 && !canManage(hallId, fromId)) throw new Refusal('该邀请已失效')
  markSeen(invitation, { state: answer })
  // Declining ends here, and it works even if the sender has lost the right to invite.
  if (answer !== 1) return
  // Besides adding the member, this clears an earlier removal from the hall.
  join(kind, hallId, me.id)
  // Users can leave and join again with the same link.
  if (!mayNotifyOfInvitation(`joined ${hallId}`, me.id, fromId)) return
  const text = `${me.nickname}已加入${hallName(requireAltar(hallId))}`
  // Goes to the sender of the invitation alone, not to the other managers. hall is 1 for a
  // memorial hall and 2 for an ancestral one.
  pushMessage(fromId, '祠堂邀请', text, { type: '13', hall: kind === 'memorial' ? 1 : 2, id: hallId })
}
route('GET JST/addJSTUser', ({ me, data }) => answerHallInvitation('memorial', data.inviteId, Number(data.state), me))
route('GET ct/addCTUser', ({ me, data }) => answerHallInvitation('ancestral', data.inviteId, Number(data.state), me))
