import type { HallMember, HallRole } from 'contract/kvr/halls'
import { beforeAccountDeletion } from '../shared/person/account-deletion'
import { Refusal } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { oneOf, table, type Row } from '../shared/store'
import { gatheringOf, type Gathering, type HallKind } from './gatherings'
import { relativesOf } from './relatives'

const [MEMBER, MANAGER, CREATOR] = [1, 8, 9] as const

/** A user's membership in a hall. */
export interface Membership extends Row {
  personId: string
  hallId: string
  kind: HallKind
  role: HallRole
  /** When the user chose this hall for their tab, or 0. */
  chosenAt: number
  /** Ids of users who haven't seen this member's latest rite. */
  unseenBy: string[]
}
export const hallMembers = table<Membership>('hall_members', 'personId', 'hallId')

/** Removed members. Shared links no longer work for them. */
const sentAway = table<Row & { personId: string; hallId: string }>('hall_sent_away', 'personId', 'hallId')
export const wasSentAway = (hallId: string, personId: string) => Boolean(sentAway.first({ hallId, personId }))

export const placeIn = (hallId: string, personId: string) => hallMembers.first({ hallId, personId })
export const creatorOf = (hallId: string): string => hallMembers.first({ hallId, role: CREATOR })?.personId ?? ''

/** Adds a member to a hall. Existing members keep their role. */
export function join(kind: HallKind, hallId: string, personId: string, role: HallRole = MEMBER) {
  sentAway.remove({ hallId, personId })
  if (!placeIn(hallId, personId)) hallMembers.add({ personId, hallId, kind, role, chosenAt: 0, unseenBy: [] })
}

export function requireMember(hallId: string, { id }: Person): Membership {
  const place = placeIn(hallId, id)
  if (!place) throw new Refusal('您不是该祠堂的成员')
  return place
}
/**
 * Returns the hall or altar with this id. Unless it is open to everyone, refuses users who are neither members nor
 * relatives of a member.
 */
export function requireVisitor(id: unknown, me: Person): Gathering {
  const gathering = gatheringOf(id)
  const { hallId, kind } = gathering
  const isOpen = kind === 'public' || kind === 'founder'
  const isFamily = () =>
    placeIn(hallId, me.id) || hallMembers.first({ hallId, personId: oneOf(relativesOf(me).map(({ id }) => id)) })
  if (!isOpen && !isFamily()) throw new Refusal('只有成员和他们的亲友可以进入')
  return gathering
}
/** Whether a user is a manager or the creator of a hall. Both can edit it and invite users. */
export const isKeeper = (hallId: string, personId: string) => (placeIn(hallId, personId)?.role ?? MEMBER) !== MEMBER
export function requireKeeper(hallId: string, me: Person): Membership {
  if (!isKeeper(hallId, me.id)) throw new Refusal('暂无权限！')
  return placeIn(hallId, me.id)!
}
export function requireCreator(hallId: string, me: Person) {
  if (placeIn(hallId, me.id)?.role !== CREATOR) throw new Refusal('只有创建者可以操作')
}

/**
 * Returns a user's halls of one type: first those chosen for their tab, latest first, then those that they have
 * created.
 */
export const placesOf = (kind: HallKind, personId: string): Membership[] =>
  hallMembers
    .find({ personId, kind })
    .sort((a, b) => b.chosenAt - a.chosenAt || Number(b.role === CREATOR) - Number(a.role === CREATOR))
export const chooseForTab = (hallId: string, me: Person) =>
  void hallMembers.change(requireMember(hallId, me).id, { chosenAt: Date.now() })

/** Returns the members of a hall, or an empty list if the caller isn't a member. */
export function memberRows(hallId: string, me: Person): HallMember[] {
  if (!placeIn(hallId, me.id)) return []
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
      // Only report rites that the caller hasn't seen.
      jsLog: unseenBy.includes(me.id) ? [userIdIn('kvr', me.id)] : [],
    }
  })
}

function another(id: unknown): Membership {
  const place = hallMembers.get(String(id))
  if (!place) throw new Refusal('该成员已不在祠堂中')
  return place
}
/** Changes a member's role in a memorial hall. Only the creator can do that. */
export function changeRole(id: unknown, role: unknown, me: Person) {
  const place = another(id)
  requireCreator(place.hallId, me)
  const next = Number(role)
  if (place.role === CREATOR || (next !== MEMBER && next !== MANAGER)) throw new Refusal('请求有误，请重试')
  hallMembers.change(place.id, { role: next })
}
/** The creator can remove anyone, managers only members without a role. */
export function sendAway(id: unknown, me: Person) {
  const place = another(id)
  const own = requireKeeper(place.hallId, me)
  if (own.role <= place.role) throw new Refusal('暂无权限！')
  hallMembers.remove({ id: place.id })
  sentAway.add({ personId: place.personId, hallId: place.hallId })
}
export function leaveHall(hallId: string, me: Person) {
  const place = requireMember(hallId, me)
  if (place.role === CREATOR) throw new Refusal('创建者不能退出，只能删除')
  hallMembers.remove({ id: place.id })
}

/** Shows a red dot to members with a higher role after this member has held a rite. */
export function tellOfRite(hallId: string, personId: string) {
  const place = placeIn(hallId, personId)
  if (!place) return
  const others = hallMembers.find({ hallId }).filter((other) => other.personId !== personId && other.role > place.role)
  hallMembers.change(place.id, { unseenBy: others.map((other) => other.personId) })
}
export function seeRites(hallId: string, personId: string, viewer: Person) {
  const place = placeIn(hallId, personId)
  if (place?.unseenBy.includes(viewer.id))
    hallMembers.change(place.id, { unseenBy: place.unseenBy.filter((id) => id !== viewer.id) })
}

const ends: ((hallId: string) => void)[] = []
/** Registers a function that deletes further data when a hall is deleted. */
export const whenHallEnds = (remove: (hallId: string) => void) => void ends.push(remove)
export function endHall(hallId: string) {
  hallMembers.remove({ hallId })
  sentAway.remove({ hallId })
  for (const remove of ends) remove(hallId)
}

// If the creator's account is deleted, a manager or member takes over the hall. Without other members it is deleted.
beforeAccountDeletion(({ id: personId }) => {
  for (const own of hallMembers.find({ personId, role: CREATOR })) {
    const others = hallMembers.find({ hallId: own.hallId }).filter((other) => other.personId !== personId)
    const heir = others.find(({ role }) => role === MANAGER) ?? others[0]
    if (heir) hallMembers.change(heir.id, { role: CREATOR })
    else endHall(own.hallId)
  }
})
