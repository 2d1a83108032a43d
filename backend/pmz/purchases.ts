/*
 * Defines what parents can pay for and places the orders. Each `sell` call ties a kind of goods to
 * its price and to what is credited after payment, and the routes pass parameters for that same
 * kind to `placeOrder`. Gifts and coins are priced from their own definitions, whereas a top-up
 * costs the amount the user asked for.
 */
import { placeOrder, PLATFORM, sell } from '../shared/money/orders'
import { centsOf } from '../shared/money/ledger'
import { area, Refusal } from '../shared/request/area'
import { dictionary } from '../shared/text/dictionaries'
import { adMoney } from './advertisers'
import { COIN, giftOf, ownedGifts } from './gifts'
import { coins, wallet } from './users'

const { route } = area('pmz')

/** Numbers of coins that users can buy, with the price in yuan. Apple has a product for each price. */
const packs = [
  [10, 1],
  [100, 10],
  [500, 50],
  [1000, 100],
  [2000, 200],
  [5000, 500],
]
dictionary(
  '2107709394042568706',
  packs.map(([count, price]) => [`¥${price}`, String(count), undefined, String(price)]),
)

sell('pmz', 'gift', {
  subject: ({ giftId, count, coins }) => (giftId ? `${giftOf(giftId).name} × ${count}` : `${coins}金币`),
  price({ giftId, count, coins }) {
    if (giftId) return giftOf(giftId).price * COIN * count
    // The order names only the number of coins, so the pack is looked up again: 500 coins cost 50
    // yuan, or 50 * 100 = 5000 cents.
    const pack = packs.find(([count]) => count === coins)
    if (!pack) throw new Refusal('该金币套餐已下架')
    return pack[1] * 100
  },
  methods: [PLATFORM, { from: 'pmz', password: true }],
  paid({ personId, params: { giftId, count, coins: bought } }) {
    if (giftId) ownedGifts.add(personId, giftId, count)
    else coins.add(personId, bought, '金币充值')
  },
})
route('POST pmzGiftOrder/saveDistributor', ({ me, data }) => {
  const { giftId, giftCount, price } = data
  const count = Number(giftCount)
  // Only gifts have a count. A missing one becomes NaN and is refused, like fractions, zero and
  // numbers from 10,000.
  if (giftId && !(Number.isInteger(count) && count > 0 && count < 10_000)) throw new Refusal('请选择礼物数量')
  // Coin packs are chosen by their price in yuan. If none matches, `coins` is undefined, and
  // `price` above refuses the order.
  const pack = packs.find(([, yuan]) => yuan === Number(price))
  const params = giftId ? { giftId: giftOf(giftId).id, count } : { coins: pack?.[0] }
  return { id: placeOrder('pmz', 'gift', params, me).id }
})

route('POST pmzBabyOrder/save', () => {
  throw new Refusal('该商品已下架')
})

const payWays: Record<number, string> = { 1: 'wechat', 2: 'alipay', 4: 'apple' }
sell('pmz', 'top-up', {
  subject: '余额充值',
  isTopUp: true,
  price: ({ cents }) => cents,
  methods: [PLATFORM],
  paid: ({ personId, cents, params }) => void wallet.add(personId, cents, '余额充值', { kind: params.from }),
})
sell('pmz', 'advertiser top-up', {
  subject: '广告余额充值',
  isTopUp: true,
  price: ({ cents }) => cents,
  methods: [PLATFORM],
  paid: ({ personId, cents }) => void adMoney.add(personId, cents, '广告余额充值'),
})
route('POST pmzUserOrder/save', ({ me, data }) => {
  const kind = Number(data.orderType) === 8 ? 'advertiser top-up' : 'top-up'
  // For a wallet top-up, this name is later stored as the `kind` of the ledger entry.
  const from = payWays[Number(data.type)]
  if (!from) throw new Refusal('请选择支付类型')
  return { id: placeOrder('pmz', kind, { cents: centsOf(data.price), from }, me).id }
})
