/*
 * Sells buildings for memorial and ancestral halls and lets a hall switch between those it owns.
 * Buildings belong to the hall, not to the person who paid. Buying and using are separate steps: a
 * paid order only records the building in `boughtBuildings`, and `useBuilding` then puts it up.
 * Each action exists as two routes, one for each kind of hall, which differ only in the names of
 * their request fields.
 */
import type { HallBuilding } from 'contract/kvr/halls'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { ancestralHalls } from './ancestral'
import { requireAltar } from './altars'
import { memorialHalls } from './halls'
import { requireManager, requireMember, onHallDeletion } from './members'
import { FIRST_BUILDING, sceneOf } from './scenes'
import { COINS, payByCode, VOUCHERS } from './checkout'

const { route } = area('kvr')

/**
 * Prices are in cents. A building with the price 0 is owned by each hall from the start.
 */
const buildings: Record<string, { name: string; cents: number }> = {
  [FIRST_BUILDING]: { name: '青瓦素堂', cents: 0 },
  2: { name: '山水木堂', cents: 1800 },
  3: { name: '金顶朱堂', cents: 6800 },
  4: { name: '月夜静堂', cents: 3800 },
}

/**
 * Checks own keys only, as a plain lookup would also accept inherited names such as "constructor".
 * Code below can then use the id as a key of `buildings` without another check.
 */
function validBuildingId(value: unknown): string {
  const id = String(value)
  if (!Object.hasOwn(buildings, id)) throw new Refusal('该建筑已下架')
  return id
}

interface BoughtBuilding extends Row {
  hallId: string
  buildId: string
}
const boughtBuildings = table<BoughtBuilding>('hall_buildings', 'hallId')
onHallDeletion((hallId) => void boughtBuildings.remove({ hallId }))

/**
 * Hides from the callers which table the hall is in. The returned `buildId` is the building at the
 * time of the lookup and stays the same after `changeBuilding`.
 */
function findHall(value: unknown) {
  const { hallId, kind } = requireAltar(value)
  const halls = kind === 'memorial' ? memorialHalls : ancestralHalls
  const hall = halls.get(hallId)
  if (!hall) throw new Refusal('该祠堂不存在或已删除')
  return { id: hallId, buildId: hall.buildId, changeBuilding: (buildId: string) => halls.change(hallId, { buildId }) }
}
/**
 * A hall owns what is free, what it uses now and what was recorded as bought.
 */
const isOwned = (hall: { id: string; buildId: string }, buildId: string) =>
  !buildings[buildId].cents || hall.buildId === buildId || Boolean(boughtBuildings.first({ hallId: hall.id, buildId }))

function listBuildings(id: unknown, me: Person): HallBuilding[] {
  const hall = findHall(id)
  requireMember(hall.id, me)
  // State 2 is the building in use, 1 an owned one and 0 one still to be bought. The price is
  // given in yuan: 1800 cents become 18.
  return Object.entries(buildings).map(([itemId, { name, cents }]) => ({
    itemId,
    name,
    price: cents / 100,
    state: hall.buildId === itemId ? 2 : isOwned(hall, itemId) ? 1 : 0,
    architecturalDisplay: { building: sceneOf('memorial', itemId).building1 },
  }))
}
route('GET JST/queryBuilding', ({ me, data }) => listBuildings(data.jiSiTangId, me))
route('GET ct/queryBuilding', ({ me, data }) => listBuildings(data.id, me))

function useBuilding(id: unknown, value: unknown, me: Person) {
  const hall = findHall(id)
  requireManager(hall.id, me)
  const buildId = validBuildingId(value)
  if (!isOwned(hall, buildId)) throw new Refusal('请先购买该建筑')
  // Record the current building as bought, so that the hall can use it again later.
  if (!boughtBuildings.first({ hallId: hall.id, buildId: hall.buildId }))
    boughtBuildings.add({ hallId: hall.id, buildId: hall.buildId })
  // Comes last, since the building that is being replaced must be recorded first. Otherwise a hall
  // could lose a building that it has no purchase for.
  hall.changeBuilding(buildId)
  return new Reply('修建成功！')
}
route('GET JST/updateBuilding', ({ me, data }) => useBuilding(data.jiSiTangId, data.building, me))
route('GET ct/updateBuilding', ({ me, data }) => useBuilding(data.id, data.building, me))

sell('kvr', 'building', {
  subject: ({ buildId }) => `修建祠堂：${buildings[buildId].name}`,
  // Refuses the order before any payment if the buyer isn't a manager or the hall already owns the
  // building.
  price({ hallId, buildId }, me) {
    const hall = findHall(hallId)
    requireManager(hall.id, me)
    if (isOwned(hall, buildId)) throw new Refusal('已拥有该建筑，无需再次购买')
    return buildings[buildId].cents
  },
  methods: [PLATFORM, COINS, VOUCHERS],
  // Doesn't change the hall's look; a manager still has to choose the building.
  paid: ({ params: { hallId, buildId } }) => void boughtBuildings.add({ hallId, buildId }),
})
function orderBuilding(id: unknown, data: Data, me: Person) {
  // The id is checked before the order is placed, because subject and price look it up in
  // `buildings`.
  const building = { hallId: findHall(id).id, buildId: validBuildingId(data.goodsId) }
  const { text, map } = payByCode(requireShownPrice(placeOrder('kvr', 'building', building, me), data.money), data, me)
  // The map is passed on only if it contains data for a further payment step.
  return new Reply(text, null, map?.bizContent || map?.payinfo ? map : undefined)
}
route('POST JST/addItemOrderBuilding', ({ me, data }) => orderBuilding(data.jiSiTangId, data, me))
route('POST ct/addItemOrderBuilding', ({ me, data }) => orderBuilding(data.ciTangId, data, me))
