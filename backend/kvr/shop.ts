import type { OfferingItem } from 'contract/kvr/shop'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { gatheringOf } from './gatherings'
import { goods, lights, WINE, type Good } from './goods'
import { requireVisitor } from './members'
import { holdRite, inWords } from './offerings'
import { COINS, settle, VOUCHERS } from './checkout'

const { route, publicRoute } = area('kvr')

/** Items chosen for an altar. */
interface Basket {
  altarId: string
  things: { id: string; count: number }[]
}
const all = new Map([...lights, ...goods].map((good) => [good.id, good]))
const inside = ({ things }: Basket) =>
  things.map(({ id, count }) => {
    const good = all.get(id)
    if (!good) throw new Refusal('该祭品已下架')
    return { ...good, count }
  })
const total = (basket: Basket) => inside(basket).reduce((sum, { cents, count }) => sum + cents * count, 0)

for (const [shop, ways] of [
  ['altars', [PLATFORM, COINS, VOUCHERS]],
  ['deities', [PLATFORM, COINS]],
] as const)
  sell('kvr', shop, {
    subject: (basket) => `供奉：${inWords(inside(basket as Basket))}`.slice(0, 60),
    price(basket, me) {
      requireVisitor(basket.altarId, me)
      return total(basket as Basket)
    },
    methods: [...ways],
    paid({ id: orderId, personId, params }) {
      const { altarId } = params
      const { hallId } = gatheringOf(altarId)
      holdRite({ altarId, hallId, personId, orderId }, inside(params as Basket))
    },
  })

const MAX_THINGS = 50
function basketOf({ jiSiTangId, goods: chosen, goodsId, goodsNum }: Data, shop: Good['shop']): Basket {
  const things = Array.isArray(chosen)
    ? chosen.map((thing) => ({ id: String(thing?.itemid), count: Number(thing?.itemnum) }))
    : [{ id: String(goodsId), count: Number(goodsNum) }]
  if (!things.length || things.length > MAX_THINGS) throw new Refusal('请选择祭品')
  for (const { id, count } of things) {
    if (all.get(id)?.shop !== shop) throw new Refusal('该祭品已下架')
    if (!Number.isInteger(count) || count < 1 || count > 99) throw new Refusal('数量应为1到99')
  }
  return { altarId: String(jiSiTangId), things }
}
function take(data: Data, me: Person, shop: Good['shop'] = 'altars') {
  const basket = basketOf(data, shop)
  const order = placeOrder('kvr', shop, { ...basket }, me)
  // The app shows the price of lights, so check it. The price of a basket is only calculated here.
  if (!Array.isArray(data.goods)) requireShownPrice(order, data.money)
  return settle(order, data, me, { youjiu: basket.things.some(({ id }) => id === WINE) ? 1 : 0 })
}
route('POST JST/addItemOrder', ({ me, data }) => take(data, me))
route('POST JST/addItemOrderZCT', ({ me, data }) => take(data, me))
route('POST JST/addItemOrderGJG', ({ me, data }) => take(data, me))
route('POST inviteDeity/addItemOrderSFD', ({ me, data }) => take(data, me, 'deities'))

/** `goodstype` 3 returns items to burn, anything else those for the altar. */
const shelf = (shop: Good['shop'], goodstype: unknown): OfferingItem[] =>
  goods
    .filter((good) => good.shop === shop && (good.place === 'brazier') === String(goodstype).includes('3'))
    .map(({ id, name, cents, icon }) => ({ id, name, price: cents / 100, icon }))
publicRoute('GET JST/queryItem', ({ data }) => shelf('altars', data.goodstype))
publicRoute('GET inviteDeity/searchItemSFD', ({ data }) => shelf('deities', data.goodstype))

const types = { lamp: 3, candle: 6, incense: 7 } as const
publicRoute('POST Item/getLXZ', () =>
  lights.map(({ id, name, cents, hours: toHour, place }) => ({
    id,
    name,
    price: cents / 100,
    toHour,
    goodstype: 0,
    type: types[place as keyof typeof types],
  })),
)
publicRoute('GET background/allImg2', () => [...new Set(goods.map(({ icon }) => icon))])
