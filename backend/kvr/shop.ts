/*
 * Sells offerings and lights for altars and deities. A request becomes a basket of item ids and
 * counts, which placeAndPay turns into an order and hands to the payment. The order keeps no
 * prices or names in its basket; they are looked up in itemsById whenever they are needed. The
 * offering is made in the paid callback, not when the order is placed.
 */
import type { OfferingItem } from 'contract/kvr/shop'
import { placeOrder, PLATFORM, requireShownPrice, sell } from '../shared/money/orders'
import { area, Refusal, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { requireAltar } from './altars'
import { goods, lights, WINE, type ShopItem } from './goods'
import { requireVisitor } from './members'
import { holdRite, describeItems } from './offerings'
import { COINS, payByCode, VOUCHERS } from './checkout'

const { route, publicRoute } = area('kvr')

interface Basket {
  altarId: string
  things: { id: string; count: number }[]
}
const itemsById = new Map([...lights, ...goods].map((item) => [item.id, item]))
const itemsIn = ({ things }: Basket) =>
  things.map(({ id, count }) => {
    const item = itemsById.get(id)
    if (!item) throw new Refusal('该祭品已下架')
    return { ...item, count }
  })
const total = (basket: Basket) => itemsIn(basket).reduce((sum, { cents, count }) => sum + cents * count, 0)

// The two shops differ in the ways to pay: vouchers are accepted for altars but not for deities.
for (const [shop, ways] of [
  ['altars', [PLATFORM, COINS, VOUCHERS]],
  ['deities', [PLATFORM, COINS]],
] as const)
  sell('kvr', shop, {
    subject: (basket) => `供奉：${describeItems(itemsIn(basket as Basket))}`.slice(0, 60),
    // Calculating the price is also where access to the altar is checked, so a stranger gets a
    // refusal instead of an order.
    price(basket, me) {
      requireVisitor(basket.altarId, me)
      return total(basket as Basket)
    },
    methods: [...ways],
    // The order's own id is passed on, which marks the offering as paid and lets a eulogy refer to
    // it.
    paid({ id: orderId, personId, params }) {
      const { altarId } = params
      const { hallId } = requireAltar(altarId)
      holdRite({ altarId, hallId, personId, orderId }, itemsIn(params as Basket))
    },
  })

const MAX_THINGS = 50
/**
 * Goods come as a list, a light as a single id with a number. Missing values become "undefined" or
 * NaN and fail the checks below.
 */
function validBasket({ jiSiTangId, goods: chosen, goodsId, goodsNum }: Data, shop: ShopItem['shop']): Basket {
  const things = Array.isArray(chosen)
    ? chosen.map((thing) => ({ id: String(thing?.itemid), count: Number(thing?.itemnum) }))
    : [{ id: String(goodsId), count: Number(goodsNum) }]
  if (!things.length || things.length > MAX_THINGS) throw new Refusal('请选择祭品')
  for (const { id, count } of things) {
    // An item of the other shop is refused like an unknown one, which keeps deity offerings out of
    // altar orders and the other way round.
    if (itemsById.get(id)?.shop !== shop) throw new Refusal('该祭品已下架')
    // The check for an integer also stops NaN and fractions, which would otherwise reach the
    // price.
    if (!Number.isInteger(count) || count < 1 || count > 99) throw new Refusal('数量应为1到99')
  }
  return { altarId: String(jiSiTangId), things }
}
/**
 * The basket is checked before the order is placed, and a wrong shown price stops the request
 * before the payment starts.
 */
function placeAndPay(data: Data, me: Person, shop: ShopItem['shop'] = 'altars') {
  const basket = validBasket(data, shop)
  const order = placeOrder('kvr', shop, { ...basket }, me)
  // Only requests for lights contain the price that the app has shown.
  if (!Array.isArray(data.goods)) requireShownPrice(order, data.money)
  return payByCode(order, data, me, { youjiu: basket.things.some(({ id }) => id === WINE) ? 1 : 0 })
}
route('POST JST/addItemOrder', ({ me, data }) => placeAndPay(data, me))
route('POST JST/addItemOrderZCT', ({ me, data }) => placeAndPay(data, me))
route('POST JST/addItemOrderGJG', ({ me, data }) => placeAndPay(data, me))
route('POST inviteDeity/addItemOrderSFD', ({ me, data }) => placeAndPay(data, me, 'deities'))

/** Lists the items in a shop: for `goodstype` 3 those to burn, otherwise those for the altar. */
const listItems = (shop: ShopItem['shop'], goodstype: unknown): OfferingItem[] =>
  goods
    .filter((item) => item.shop === shop && (item.place === 'brazier') === String(goodstype).includes('3'))
    .map(({ id, name, cents, icon }) => ({ id, name, price: cents / 100, icon }))
publicRoute('GET JST/queryItem', ({ data }) => listItems('altars', data.goodstype))
publicRoute('GET inviteDeity/searchItemSFD', ({ data }) => listItems('deities', data.goodstype))

/**
 * These are the numbers by which clients tell the kinds of lights apart.
 */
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
// Items can share an icon, so each path is listed once.
publicRoute('GET background/allImg2', () => [...new Set(goods.map(({ icon }) => icon))])
