import type { FamilyRoots, StoredFields } from 'contract'
import type { HallRole } from 'contract/kvr/halls'
import { HALL_PRICE, LONGEST_SURNAME } from 'records/kvr/ancestral-halls'
import { payOrder, placeOrder, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { validTexts } from '../shared/request/validation'
import { table, type Row } from '../shared/store'
import { dayText } from '../shared/time/times'
import { findGatherings, gatheringOf } from './gatherings'
import {
  chooseForTab,
  creatorOf,
  endHall,
  hallMembers,
  join,
  leaveHall,
  memberRows,
  placeIn,
  placesOf,
  requireCreator,
  requireKeeper,
  requireVisitor,
  sendAway,
  whenHallEnds,
} from './members'
import { NONE } from './none'
import { someone } from './relatives'
import { keepUsualDays } from './rite-days'
import { FIRST_BUILDING, sceneOf } from './scenes'

const { route } = area('kvr')

const [MEMBER, MANAGER, CREATOR] = [1, 8, 9] as const

/** A clan's ancestral hall. Its members are stored in `hallMembers`. */
export interface AncestralHall extends Row {
  /** Surname. */
  name: string
  /** Province, city and district joined by "-". */
  addr: string
  content: string
  buildId: string
}
export const ancestralHalls = table<AncestralHall>('ancestral_halls')

function ancestralHall(id: unknown): AncestralHall {
  const hall = ancestralHalls.get(String(id))
  if (!hall) throw new Refusal('该祠堂不存在或已删除')
  return hall
}
findGatherings((id) => {
  const hall = ancestralHalls.get(id)
  return hall && { hallId: id, kind: 'ancestral', name: hall.name }
})

/** Returns a hall. Refuses callers who are neither members nor relatives of a member. */
function visited(id: unknown, me: Person): AncestralHall {
  const hall = ancestralHall(id)
  requireVisitor(hall.id, me)
  return hall
}

/**
 * Returns the ancestral halls that a user has created (`own`) or joined. The hall shown in the user's tab comes first.
 */
export const clanHallsOf = (personId: string, own: boolean): AncestralHall[] =>
  placesOf('ancestral', personId)
    .filter(({ role }) => (role === CREATOR) === own)
    .map(({ hallId }) => ancestralHalls.get(hallId)!)

export const createdBy = (hallId: string) => authorOf(creatorOf(hallId)).nickname
export const hallPicture = ({ buildId }: AncestralHall) => sceneOf('memorial', buildId).building1

route('GET ct/queryCreateCT', ({ me }) =>
  placesOf('ancestral', me.id).length ? new Reply('已有祠堂', null, undefined, NONE) : null,
)
route('GET ct/queryCondition', ({ me, data }) => {
  const own = clanHallsOf(me.id, true)
  const halls = Number(data.type) ? clanHallsOf(me.id, false) : own
  const isFound = ({ name }: AncestralHall) => `${name}氏祠堂`.includes(String(data.condition).trim())
  return halls.filter(isFound).map((hall) => ({
    ciTangId: hall.id,
    name: hall.name,
    userName: createdBy(hall.id),
    createTimeDate: dayText(hall.createdAt),
    buildingIcon: hallPicture(hall),
    isCurrentCt: hall === own[0] ? 1 : 0,
  }))
})
route('GET ct/queryCTById', ({ me, data }) => {
  const { id, name, addr, content } = visited(data.id, me)
  return { ciTangId: id, name, addr, content, creater: userIdIn('kvr', creatorOf(id)), userName: createdBy(id) }
})
route('GET ct/queryJstBuild', ({ me, data }) => {
  const asked = String(data.id ?? '').trim()
  // Return the default scene if the id is missing or belongs to the altar of a surname founder, who has no hall.
  if (!asked || gatheringOf(asked).kind === 'founder') return { name: '家族祠堂', ...sceneOf('ancestral') }
  const { id, name, buildId } = visited(data.id, me)
  return { id, name, ...sceneOf('ancestral', buildId) }
})

/** Maximum length of the introduction, in characters. */
const LONGEST_HISTORY = 10_000
function formOf(data: Data) {
  const form = validTexts(data, { name: LONGEST_SURNAME, addr: 60, content: LONGEST_HISTORY })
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
  paid({ personId, params }) {
    join('ancestral', params.hallId, personId, CREATOR)
    keepUsualDays(params.hallId)
  },
})
route('GET ct/saveCT', ({ me, data }) => {
  const form = formOf(data)
  if (Number(data.payType) !== 3) throw new Refusal('暂不支持该支付方式')
  const { id: hallId, name } = ancestralHalls.add({ ...form, buildId: FIRST_BUILDING })
  payOrder(requireShownPrice(placeOrder('kvr', 'ancestral hall', { hallId, name }, me), data.money), 'vq', data, me)
  // Show the new hall in the creator's tab.
  chooseForTab(hallId, me)
  return new Reply('创建成功')
})
route('POST ct/updateCT', ({ me, data }) => {
  const { id } = ancestralHall(data.ciTangId)
  requireKeeper(id, me)
  ancestralHalls.change(id, formOf(data))
  return new Reply('修改成功')
})
route('GET ct/deleteCT', ({ me, data }) => {
  const { id } = ancestralHall(data.id)
  requireCreator(id, me)
  endHall(id)
  return new Reply('删除成功')
})
whenHallEnds((id) => void ancestralHalls.remove({ id }))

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
/** Managers can appoint managers, but only the creator can remove them. */
function changeRole(data: Data, me: Person, role: HallRole) {
  const { id: hallId } = ancestralHall(data.id)
  if (role === MANAGER) requireKeeper(hallId, me)
  else requireCreator(hallId, me)
  const place = placeIn(hallId, someone(data.userId).id)
  if (!place || place.role === CREATOR) throw new Refusal('该成员已不在祠堂中')
  hallMembers.change(place.id, { role })
}
route('GET ct/updateCTAdministrator', ({ me, data }) => changeRole(data, me, MANAGER))
route('GET ct/updateCTCancellation', ({ me, data }) => changeRole(data, me, MEMBER))
route('GET ct/deleteCTManage', ({ me, data }) => sendAway(data.id, me))
