/*
 * Manages family groups, which decide who may see a user's children and diary. A membership is a
 * one-way link from the group's owner to a relative, and `areRelated` accepts a link in either
 * direction. `invite` creates or renews a link, the invited user accepts or refuses it, and either
 * side can delete it. Notices carry the membership's id, so an answer or a deletion can remove
 * them.
 */
import type { Relative, RelativeToInvite } from 'contract/pmz/relatives'
import { area, pageOf, Refusal } from '../shared/request/area'
import { findPerson, people, userIdIn, type Person } from '../shared/request/people'
import { isPhoneNumber, maskedPhone, findByPhone, REGISTERED_PHONES } from '../shared/person/phone-numbers'
import { validText } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { mayNotifyOfInvitation, notify, removePushMessages } from '../shared/talk/notices'

const { route } = area('pmz')

/**
 * The last value is only sent to the app, for users without a membership. It is never stored.
 */
const [INVITED, MEMBER, REFUSED, STRANGER] = [0, 1, 2, 4] as const
interface Membership extends Row {
  /** Id of the user who owns the family group. */
  ownerId: string
  /** Id of the family member or the invited user. */
  personId: string
  status: 0 | 1 | 2
}
/** Members of family groups, and users who haven't answered or have refused the invitation. */
const familyMembers = table<Membership>('family_groups', 'ownerId', 'personId')
familyMembers.keepAfterDeletion()

const membershipOf = (ownerId: string, personId: string) => familyMembers.first({ ownerId, personId })
/** Whether a user may see what `ownerId` shares with the family. */
export const isFamily = (ownerId: string, viewerId: string) =>
  ownerId === viewerId || membershipOf(ownerId, viewerId)?.status === MEMBER
export const areRelated = (one: string, other: string) => isFamily(one, other) || isFamily(other, one)
export const addToFamily = (ownerId: string, personId: string, status: 0 | 1 = MEMBER) =>
  familyMembers.add({ ownerId, personId, status })

/**
 * Returns an empty array if either account is gone, so that `flatMap` drops the row.
 */
function shown({ id, ownerId, personId, status }: Membership): Relative | [] {
  const [owner, relative] = [people.get(ownerId), people.get(personId)]
  if (!owner || !relative) return []
  return {
    id,
    userId: userIdIn('pmz', ownerId),
    createId: userIdIn('pmz', personId),
    status,
    userImg: relative.header,
    nickName: relative.nickname,
    headImg: owner.header,
    createName: owner.nickname,
  }
}

route('POST pmzBabyRelatives/selectList', ({ me, data: { createId, status, phoneOrNickName } }) => {
  // With `createId` the caller sees the groups they belong to or are invited to, otherwise the
  // people in their own group. The search words apply to the other side.
  const isJoined = Boolean(createId)
  const words = String(phoneOrNickName ?? '').trim()
  const wanted = Number(status) === MEMBER ? MEMBER : INVITED
  const mine = isJoined ? { personId: me.id } : { ownerId: me.id }
  const byNumber = isPhoneNumber(words) ? findByPhone(words, me) : undefined
  const isMeant = ({ ownerId, personId }: Membership) => {
    const other = people.get(isJoined ? ownerId : personId)
    // Without the check of `other`, a missing person and a number without a match would both be
    // undefined and count as equal.
    return !words || other?.nickname.includes(words) || (other && other.id === byNumber?.id)
  }
  return familyMembers
    .find({ ...mine, status: wanted }, { newest: true })
    .filter(isMeant)
    .flatMap(shown)
})

route('POST pmzBabyRelatives/update', ({ me, data }) => {
  const membership = familyMembers.get(String(data.id))
  // Only the invited user may answer, not the group's owner.
  if (membership?.personId !== me.id) throw new Refusal('邀请不存在或已取消')
  const status = Number(data.status) === MEMBER ? MEMBER : REFUSED
  // Repeating the same answer changes nothing and sends no second notice. A different answer is
  // refused, as the invitation is no longer open.
  if (membership.status === status) return
  if (membership.status !== INVITED) throw new Refusal('该邀请已处理')
  familyMembers.change(membership.id, { status })
  removePushMessages(membership.id)
  const answer = status === MEMBER ? '已加入您的亲友团' : '婉拒了您的亲友团邀请'
  notify(membership.ownerId, 'pmz', '亲友团', `${me.nickname}${answer}。`)
})
route('POST pmzBabyRelatives/delete', ({ me, data }) => {
  const membership = familyMembers.get(String(data.text))
  if (!membership || (membership.ownerId !== me.id && membership.personId !== me.id))
    throw new Refusal('记录不存在或已删除')
  const { id, ownerId, personId, status } = membership
  familyMembers.remove({ id })
  removePushMessages(id)
  if (status !== MEMBER) return
  // The link in the other direction, if the relative has a group too. Suppose A and B are in each
  // other's groups: if A removes B, both links go, but if B leaves A's group, A stays in B's.
  const opposite = { ownerId: personId, personId: ownerId }
  // Users can't withdraw an invitation, so it must not show their children after the two have separated.
  familyMembers.remove({ ...opposite, status: INVITED })
  // Relatives see each other's children through either link, so a removed one has to lose both.
  if (ownerId === me.id) familyMembers.remove({ ...opposite, status: MEMBER })
})

route('POST user/selectByRelatives', ({ me, data }) => {
  const name = validText(data.name, 50).trim()
  if (!name) throw new Refusal('请输入用户名或手机号')
  const byNumber = isPhoneNumber(name) ? findByPhone(name, me) : undefined
  const found = byNumber ? [byNumber] : people.find({ words: name, phone: REGISTERED_PHONES }, { limit: 100 })
  // The caller is removed before paging, so the total matches the pages. A search by name finds at
  // most 100 people.
  const others = found.filter(({ id }) => id !== me.id)
  const list = pageOf(others, data).map(({ id, nickname, header, phone }): RelativeToInvite => ({
    buyerUserId: userIdIn('pmz', id),
    name: nickname,
    phone: maskedPhone(phone),
    headImage: header,
    state: membershipOf(me.id, id)?.status ?? STRANGER,
  }))
  return { list, total: others.length }
})

function invite(me: Person, userId: unknown) {
  const relative = findPerson(userId)
  if (!relative || relative.id === me.id) throw new Refusal('该用户不存在')
  const membership = membershipOf(me.id, relative.id)
  if (membership?.status === MEMBER) throw new Refusal('对方已在您的亲友团里')
  // Inviting again while the invitation is open succeeds silently, without another notice.
  if (membership?.status === INVITED) return
  // A refused invitation is reopened in its old row, so a pair keeps one row per direction and
  // `membershipOf` finds the current status.
  const { id: about } = membership
    ? familyMembers.change(membership.id, { status: INVITED })!
    : addToFamily(me.id, relative.id, INVITED)
  const text = `${me.nickname}邀请您加入亲友团，一起守护宝贝成长。`
  // The invitation is stored even if no notice may be sent.
  if (mayNotifyOfInvitation('family', me.id, relative.id)) notify(relative.id, 'pmz', '亲友团邀请', text, { about })
}
route('POST pmzBabyRelatives/invitationSave', ({ me, data }) => invite(me, data.userId))
// Differs from the route above only in the field that names the user.
route('POST pmzBabyRelatives/updateByUserId', ({ me, data }) => invite(me, data.createId))
