import type { HallBuilding } from 'contract/kvr/halls'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, Reply, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'
import { ancestralHalls } from './ancestral'
import { gatheringOf } from './gatherings'
import { memorialHalls } from './halls'
import { requireKeeper, requireMember, whenHallEnds } from './members'
import { FIRST_BUILDING, sceneOf } from './scenes'
import { COINS, settle, VOUCHERS } from './checkout'

const { route } = area('kvr')

/** Buildings by id, with their price. The first building is free. */
const goods: Record<string, { name: string; cents: number }> = {
  [FIRST_BUILDING]: { name: '青瓦素堂', cents: 0 },
  2: { name: '山水木堂', cents: 1800 },
  3: { name: '金顶朱堂', cents: 6800 },
  4: { name: '月夜静堂', cents: 3800 },
}

function buildingIn(given: unknown): string {
  const id = String(given)
  if (!Object.hasOwn(goods, id)) throw new Refusal('该建筑已下架')
  return id
}

interface Bought extends Row {
  hallId: string
  buildId: string
}
const bought = table<Bought>('hall_buildings', 'hallId')
whenHallEnds((hallId) => void bought.remove({ hallId }))

function hallBy(given: unknown) {
  const { hallId, kind } = gatheringOf(given)
  const halls = kind === 'memorial' ? memorialHalls : ancestralHalls
  const hall = halls.get(hallId)
  if (!hall) throw new Refusal('该祠堂不存在或已删除')
  return { id: hallId, buildId: hall.buildId, moveInto: (buildId: string) => halls.change(hallId, { buildId }) }
}
const owns = (hall: { id: string; buildId: string }, buildId: string) =>
  !goods[buildId].cents || hall.buildId === buildId || Boolean(bought.first({ hallId: hall.id, buildId }))

function catalogue(id: unknown, me: Person): HallBuilding[] {
  const hall = hallBy(id)
  requireMember(hall.id, me)
  return Object.entries(goods).map(([itemId, { name, cents }]) => ({
    itemId,
    name,
    price: cents / 100,
    state: hall.buildId === itemId ? 2 : owns(hall, itemId) ? 1 : 0,
    architecturalDisplay: { building: sceneOf('memorial', itemId).building1 },
  }))
}
route('GET JST/queryBuilding', ({ me, data }) => catalogue(data.jiSiTangId, me))
route('GET ct/queryBuilding', ({ me, data }) => catalogue(data.id, me))

function use(id: unknown, given: unknown, me: Person) {
  const hall = hallBy(id)
  requireKeeper(hall.id, me)
  const buildId = buildingIn(given)
  if (!owns(hall, buildId)) throw new Refusal('请先购买该建筑')
  // Record the current building as bought, so that the hall can use it again later.
  if (!bought.first({ hallId: hall.id, buildId: hall.buildId })) bought.add({ hallId: hall.id, buildId: hall.buildId })
  hall.moveInto(buildId)
  return new Reply('修建成功！')
}
route('GET JST/updateBuilding', ({ me, data }) => use(data.jiSiTangId, data.building, me))
route('GET ct/updateBuilding', ({ me, data }) => use(data.id, data.building, me))

sell('kvr', 'building', {
  subject: ({ buildId }) => `修建祠堂：${goods[buildId].name}`,
  price({ hallId, buildId }, me) {
    const hall = hallBy(hallId)
    requireKeeper(hall.id, me)
    if (owns(hall, buildId)) throw new Refusal('已拥有该建筑，无需再次购买')
    return goods[buildId].cents
  },
  methods: [PLATFORM, COINS, VOUCHERS],
  paid: ({ params: { hallId, buildId } }) => void bought.add({ hallId, buildId }),
})
function order(id: unknown, data: Data, me: Person) {
  const building = { hallId: hallBy(id).id, buildId: buildingIn(data.goodsId) }
  const { text, map } = settle(requireShownPrice(placeOrder('kvr', 'building', building, me), data.money), data, me)
  // Only payment apps need parameters, so leave out `map` for other payment methods.
  return new Reply(text, null, map?.bizContent || map?.payinfo ? map : undefined)
}
route('POST JST/addItemOrderBuilding', ({ me, data }) => order(data.jiSiTangId, data, me))
route('POST ct/addItemOrderBuilding', ({ me, data }) => order(data.ciTangId, data, me))
