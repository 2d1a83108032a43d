import type { HallMember, HallRole } from 'contract/kvr/halls'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { Refusal } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { oneOf, table, type Row } from '../shared/store'
import { notify } from '../shared/talk/notices'
import { hallName, requireAltar, type Altar, type HallKind } from './altars'
import { relativesOf } from './relatives'

const [MEMBER, MANAGER, CREATOR] = [1, 8, 9] as const

export interface Membership extends Row {
  personId: string
  hallId: string
  kind: HallKind
  role: HallRole
  /** When the user last chose this hall as the one to show first, 0 if never. */
  chosenAt: number
  /** Ids of users who get a red dot for this member's latest offerings. */
  unseenBy: string[]
}
export const hallMembers = table<Membership>('hall_members', 'personId', 'hallId')

/** Users who were removed from a hall. They can't visit it, and their eulogies are hidden. */
const removedMembers = table<Row & { personId: string; hallId: string }>('hall_sent_away', 'personId', 'hallId')
// Their eulogies also stay.
removedMembers.keepAfterDeletion()
export const wasRemoved = (hallId: string, personId: string) => Boolean(removedMembers.first({ hallId, personId }))

export const membershipIn = (hallId: string, personId: string) => hallMembers.first({ hallId, personId })
export const creatorOf = (hallId: string): string => hallMembers.first({ hallId, role: CREATOR })?.personId ?? ''

/** Adds a member. Existing members keep their role. */
export function join(kind: HallKind, hallId: string, personId: string, role: HallRole = MEMBER) {
  removedMembers.remove({ hallId, personId })
  if (!membershipIn(hallId, personId)) hallMembers.add({ personId, hallId, kind, role, chosenAt: 0, unseenBy: [] })
}

export function requireMember(hallId: string, { id }: Person): Membership {
  const membership = membershipIn(hallId, id)
  if (!membership) throw new Refusal('您不是该祠堂的成员')
  return membership
}
/** Returns a hall or an altar. Throws a refusal if the user may not visit it. */
export function requireVisitor(id: unknown, me: Person): Altar {
  const altar = requireAltar(id)
  const { hallId, kind } = altar
  if (kind === 'public' || kind === 'founder') return altar
  if (wasRemoved(hallId, me.id)) throw new Refusal('您已被移出该祠堂')
  const isMemberOrRelative =
    membershipIn(hallId, me.id) || hallMembers.first({ hallId, personId: oneOf(relativesOf(me).map(({ id }) => id)) })
  if (!isMemberOrRelative) throw new Refusal('只有成员和他们的亲友可以进入')
  return altar
}
/** Whether the user is a manager or the creator, who can edit the hall and invite others. */
export const canManage = (hallId: string, personId: string) =>
  (membershipIn(hallId, personId)?.role ?? MEMBER) !== MEMBER
export function requireManager(hallId: string, me: Person): Membership {
  if (!canManage(hallId, me.id)) throw new Refusal('暂无权限！')
  return membershipIn(hallId, me.id)!
}
export function requireCreator(hallId: string, me: Person) {
  if (membershipIn(hallId, me.id)?.role !== CREATOR) throw new Refusal('只有创建者可以操作')
}

/** Returns the user's halls of one kind. The one that was chosen last comes first. */
export const membershipsOf = (kind: HallKind, personId: string): Membership[] =>
  hallMembers
    .find({ personId, kind })
    .sort((a, b) => b.chosenAt - a.chosenAt || Number(b.role === CREATOR) - Number(a.role === CREATOR))
export const chooseForTab = (hallId: string, me: Person) =>
  void hallMembers.change(requireMember(hallId, me).id, { chosenAt: Date.now() })

/** Returns the members of a hall, or an empty list if the caller isn't one of them. */
export function memberRows(hallId: string, me: Person): HallMember[] {
  if (!membershipIn(hallId, me.id)) return []
  return hallMembers.find({ hallId }).map(({ id, personId, kind, role, unseenBy }) => {
    const { nickname, header } = authorOf(personId)
    return {
      id,
      userId: userIdIn('kvr', personId),
      userName: nickname,
      icon: header,
      state: role === CREATOR ? 1 : 0,
      type: role,
      isMyCT: personId === me.id ? 1 : 0,
      [kind === 'memorial' ? 'jiSiTangId' : 'ciTangId']: hallId,
      jsLog: unseenBy.includes(me.id) ? [userIdIn('kvr', me.id)] : [],
    }
  })
}

function requireMembership(id: unknown): Membership {
  const membership = hallMembers.get(String(id))
  if (!membership) throw new Refusal('该成员已不在祠堂中')
  return membership
}
/** Changes a member's role in a memorial hall. Only the creator can do this. */
export function changeRole(id: unknown, role: unknown, me: Person) {
  const membership = requireMembership(id)
  requireCreator(membership.hallId, me)
  const newRole = Number(role)
  if (membership.role === CREATOR || (newRole !== MEMBER && newRole !== MANAGER)) throw new Refusal('请求有误，请重试')
  hallMembers.change(membership.id, { role: newRole })
}
/** The creator can remove all others, managers only ordinary members. */
export function removeMember(id: unknown, me: Person) {
  const membership = requireMembership(id)
  const ownMembership = requireManager(membership.hallId, me)
  if (ownMembership.role <= membership.role) throw new Refusal('暂无权限！')
  hallMembers.remove({ id: membership.id })
  removedMembers.add({ personId: membership.personId, hallId: membership.hallId })
}
export function leaveHall(hallId: string, me: Person) {
  const membership = requireMember(hallId, me)
  if (membership.role === CREATOR) throw new Refusal('创建者不能退出，只能删除')
  hallMembers.remove({ id: membership.id })
}

/** Marks a member's latest offerings as new for all members with a higher role. */
export function markRiteUnseen(hallId: string, personId: string) {
  const membership = membershipIn(hallId, personId)
  if (!membership) return
  const others = hallMembers
    .find({ hallId })
    .filter((other) => other.personId !== personId && other.role > membership.role)
  hallMembers.change(membership.id, { unseenBy: others.map((other) => other.personId) })
}
export function markRitesSeen(hallId: string, personId: string, viewer: Person) {
  const membership = membershipIn(hallId, personId)
  if (membership?.unseenBy.includes(viewer.id))
    hallMembers.change(membership.id, { unseenBy: membership.unseenBy.filter((id) => id !== viewer.id) })
}

const deletionHandlers: ((hallId: string) => void)[] = []
export const onHallDeletion = (remove: (hallId: string) => void) => void deletionHandlers.push(remove)
export function deleteHall(hallId: string, me: Person) {
  const name = hallName(requireAltar(hallId))
  for (const { personId } of hallMembers.find({ hallId }))
    if (personId !== me.id) notify(personId, 'kvr', '祠堂已删除', `${me.nickname}删除了${name}`)
  hallMembers.remove({ hallId })
  removedMembers.remove({ hallId })
  for (const remove of deletionHandlers) remove(hallId)
}

// If the creator's account is deleted, a manager or member takes over the hall. Without other members it is deleted.
beforeAccountDeletion((me) => {
  const { id: personId } = me
  for (const ownMembership of hallMembers.find({ personId, role: CREATOR })) {
    const others = hallMembers.find({ hallId: ownMembership.hallId }).filter((other) => other.personId !== personId)
    const nextCreator = others.find(({ role }) => role === MANAGER) ?? others[0]
    if (nextCreator) hallMembers.change(nextCreator.id, { role: CREATOR })
    else deleteHall(ownMembership.hallId, me)
  }
})
