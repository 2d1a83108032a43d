/*
 * Manages ancestral halls: creating them against payment, showing, editing and deleting them, and
 * changing the roles of their members. The table here holds only a hall's name, address, text and
 * building, while who belongs to it, and in which role, is kept in `./members`. Requests therefore
 * look up the hall first, then check the caller's role there, and only then change something. A
 * new hall gets its creator when its order is paid, and deletion comes back here through
 * `onHallDeletion`.
 */
import type { FamilyRoots, StoredFields } from 'contract'
import type { HallRole } from 'contract/kvr/halls'
import { HALL_PRICE, MAX_SURNAME_LENGTH } from 'records/kvr/ancestral-halls'
import { payOrder, placeOrder, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { registerAltars, requireAltar } from './altars'
import {
  chooseForTab,
  creatorOf,
  deleteHall,
  hallMembers,
  join,
  leaveHall,
  memberRows,
  membershipIn,
  membershipsOf,
  requireCreator,
  requireManager,
  requireVisitor,
  removeMember,
  onHallDeletion,
} from './members'
import { NO_DATA } from './no-data'
import { requireUser } from './relatives'
import { addDefaultDays } from './rite-days'
import { FIRST_BUILDING, sceneOf } from './scenes'

const { route } = area('kvr')

/**
 * The stored values of the roles. `changeRole` hands out only the first two; `CREATOR` is given
 * once, when the hall is paid.
 */
const [MEMBER, MANAGER, CREATOR] = [1, 8, 9] as const

export interface AncestralHall extends Row {
  /** Surname of the family. */
  name: string
  /** Province, city and district joined by "-". */
  addr: string
  content: string
  buildId: string
}
export const ancestralHalls = table<AncestralHall>('ancestral_halls')

/**
 * Ids come straight from requests, so they are turned into text first. A missing id finds nothing
 * and is refused like that of a deleted hall.
 */
function ancestralHall(id: unknown): AncestralHall {
  const hall = ancestralHalls.get(String(id))
  if (!hall) throw new Refusal('该祠堂不存在或已删除')
  return hall
}
// Makes these halls known to `findAltar`. For an id of another kind of altar this returns
// `undefined`, and the search goes on with the next finder.
registerAltars((id) => {
  const hall = ancestralHalls.get(id)
  return hall && { hallId: id, kind: 'ancestral', name: hall.name }
})

/** Returns a hall. Throws a refusal unless the caller is a member or a relative of one. */
function visibleHall(id: unknown, me: Person): AncestralHall {
  // The hall must exist before rights are checked, so a deleted hall gets its own message.
  const hall = ancestralHall(id)
  requireVisitor(hall.id, me)
  return hall
}

/** Returns the ancestral halls that a user has created or, without `createdByUser`, joined. */
export const ancestralHallsOf = (personId: string, createdByUser: boolean): AncestralHall[] =>
  membershipsOf('ancestral', personId)
    .filter(({ role }) => (role === CREATOR) === createdByUser)
    .map(({ hallId }) => ancestralHalls.get(hallId)!)

export const creatorName = (hallId: string) => authorOf(creatorOf(hallId)).nickname
export const hallPicture = ({ buildId }: AncestralHall) => sceneOf('memorial', buildId).building1

// Any membership counts here, not just that of a creator.
route('GET ct/queryCreateCT', ({ me }) =>
  membershipsOf('ancestral', me.id).length ? new Reply('已有祠堂', null, undefined, NO_DATA) : null,
)
route('GET ct/queryCondition', ({ me, data }) => {
  // Needed for both types, because the first hall the user created is the current one. Joined
  // halls are never marked as current.
  const createdByUser = ancestralHallsOf(me.id, true)
  const halls = Number(data.type) ? ancestralHallsOf(me.id, false) : createdByUser
  // Searches the full name as displayed: both "林" and "林氏祠堂" find the hall of the family 林, and
  // "祠堂" finds all halls.
  const isFound = ({ name }: AncestralHall) => `${name}氏祠堂`.includes(String(data.condition).trim())
  return halls.filter(isFound).map((hall) => ({
    ciTangId: hall.id,
    name: hall.name,
    userName: creatorName(hall.id),
    createTimeDate: dayText(hall.createdAt),
    buildingIcon: hallPicture(hall),
    isCurrentCt: hall === createdByUser[0] ? 1 : 0,
  }))
})
route('GET ct/queryCTById', ({ me, data }) => {
  const { id, name, addr, content } = visibleHall(data.id, me)
  return { ciTangId: id, name, addr, content, creater: userIdIn('kvr', creatorOf(id)), userName: creatorName(id) }
})
route('GET ct/queryJstBuild', ({ me, data }) => {
  // Without an id, or for a founder's altar, everybody gets the general family hall with the
  // default scene. Other ids must belong to an ancestral hall that the caller may visit; a
  // memorial hall passes `requireAltar` but is refused by `visibleHall`.
  const requestedId = String(data.id ?? '').trim()
  if (!requestedId || requireAltar(requestedId).kind === 'founder') return { name: '家族祠堂', ...sceneOf('ancestral') }
  const { id, name, buildId } = visibleHall(data.id, me)
  return { id, name, ...sceneOf('ancestral', buildId) }
})

const MAX_CONTENT_LENGTH = 10_000
/**
 * Returns only the three texts that are stored, so the payment fields and the hall id in the same
 * request never reach the table. Used for creating and for editing, so both keep the same limits.
 */
function validForm(data: Data) {
  const form = validTexts(data, { name: MAX_SURNAME_LENGTH, addr: 60, content: MAX_CONTENT_LENGTH })
  if (!form.name) throw new Refusal('请填写家族祠堂名称')
  if (!form.addr) throw new Refusal('请选择家族祠堂地址')
  if (!form.content) throw new Refusal('请填写家族祠堂简介')
  return form satisfies StoredFields<
    FamilyRoots['GET ct/saveCT' | 'POST ct/updateCT'],
    'creater payType money goodsId goodsNum password ciTangId'
  >
}

sell('kvr', 'ancestral hall', {
  subject: ({ name }) => `创建${name}氏祠堂`,
  price: () => HALL_PRICE * 100,
  methods: [{ from: 'vq', password: true }],
  // Runs for the paid order, with the `params` given to `placeOrder`. Only this membership makes
  // the hall show up in the user's list.
  paid({ personId, params }) {
    join('ancestral', params.hallId, personId, CREATOR)
    addDefaultDays(params.hallId)
  },
})
route('GET ct/saveCT', ({ me, data }) => {
  const form = validForm(data)
  if (Number(data.payType) !== 3) throw new Refusal('暂不支持该支付方式')
  // The order refers to the hall by id, so the hall has to be added before it is paid.
  const { id: hallId, name } = ancestralHalls.add({ ...form, buildId: FIRST_BUILDING })
  // Works from the inside out: place the order, compare its price with the one the user saw, then
  // pay with the password in `data`.
  payOrder(requireShownPrice(placeOrder('kvr', 'ancestral hall', { hallId, name }, me), data.money), 'vq', data, me)
  // Comes after the payment, which has made the caller the hall's creator.
  chooseForTab(hallId, me)
  return new Reply('创建成功')
})
route('POST ct/updateCT', ({ me, data }) => {
  const { id } = ancestralHall(data.ciTangId)
  requireManager(id, me)
  ancestralHalls.change(id, validForm(data))
  return new Reply('修改成功')
})
route('GET ct/deleteCT', ({ me, data }) => {
  const { id } = ancestralHall(data.id)
  requireCreator(id, me)
  deleteHall(id, me)
  return new Reply('删除成功')
})
// `deleteHall` knows nothing of this table, so the hall's own row is removed here.
onHallDeletion((id) => void ancestralHalls.remove({ id }))

route('GET ct/endCT', ({ me, data }) => {
  leaveHall(ancestralHall(data.id).id, me)
  return new Reply('已退出祠堂')
})
route('POST ct/changeDefaultCT', ({ me, data }) => {
  const { id } = ancestralHall(data.ciTangId)
  requireCreator(id, me)
  chooseForTab(id, me)
  return new Reply('设置成功')
})

route('GET ct/queryCTManage', ({ me, data }) => memberRows(String(data.id), me))
/** Managers can appoint other managers, but only the creator can turn managers into ordinary members. */
function changeRole(data: Data, me: Person, role: HallRole) {
  const { id: hallId } = ancestralHall(data.id)
  // The required right depends on the new role: appointing a manager takes a manager, demoting one
  // takes the creator.
  if (role === MANAGER) requireManager(hallId, me)
  else requireCreator(hallId, me)
  const membership = membershipIn(hallId, requireUser(data.userId).id)
  // The creator's role can't be changed, as the hall would otherwise be left without one.
  if (!membership || membership.role === CREATOR) throw new Refusal('该成员已不在祠堂中')
  hallMembers.change(membership.id, { role })
}
route('GET ct/updateCTAdministrator', ({ me, data }) => changeRole(data, me, MANAGER))
route('GET ct/updateCTCancellation', ({ me, data }) => changeRole(data, me, MEMBER))
// Here `id` is that of the membership, whereas the two role changes above get a hall id and a user
// id.
route('GET ct/deleteCTManage', ({ me, data }) => removeMember(data.id, me))
