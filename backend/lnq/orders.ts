import type { CoinCover, PayReply, PayType } from 'contract/lnq/orders'
import { onPaid, createPayment } from '../phone'
import { ownOrder, payOrder, PLATFORM, completeOrder, unpaidOrder, type Order } from '../shared/money/orders'
import { ledger, yuan } from '../shared/money/ledger'
import { area, pageOf, Refusal } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { dayText, timeText } from '../shared/time/times'
import { ownProfile } from './user'

const { route } = area('lnq')

const CENTS_A_COIN = 10
const TOO_FEW = 5000
const COINS = 'lnq coins'
/** Coins of the dating mini-app, without fractions. They can pay for all or part of any order. */
export const coins = ledger(COINS)

ownProfile((me) => ({ lnqCoin: { balance: coins.balance(me.id) } }))

const PAID = 2
const stateOf = ({ paidAt }: Order) => (paidAt ? PAID : 1)

route('GET order/getById/:id', ({ context, me }) => {
  const order = ownOrder('lnq', context.req.param('id'), me)
  const { id, cents, subject, createdAt, params } = order
  return {
    total: yuan(cents),
    yuanjia: params.before && yuan(params.before),
    title: subject,
    status: stateOf(order),
    payStatus: stateOf(order),
    outTradeNo: id,
    createDate: timeText(createdAt),
  }
})
route('POST order/query', ({ data, me }) => ({ status: stateOf(ownOrder('lnq', data.orderId, me)) }))

/** Returns how many coins can be used for an order, and the remaining amount. */
function coverOf({ cents }: Order, me: Person): { coinNum: number; rest: number } {
  const coinNum = Math.min(coins.balance(me.id), Math.ceil(cents / CENTS_A_COIN))
  return { coinNum, rest: Math.max(0, cents - coinNum * CENTS_A_COIN) }
}
route('GET user/coinCount', ({ data, me }): CoinCover => {
  const { coinNum, rest } = coverOf(ownOrder('lnq', data.orderId, me), me)
  if (!coinNum) throw new Refusal('金币不足', TOO_FEW)
  return { coinNum, rmb: yuan(rest) }
})

/** Returns the parameters for the payment app. */
const replyOf = (payType: PayType, bill: string): PayReply =>
  payType === 1 || payType === 5
    ? { payType, alipayString: bill }
    : {
        payType,
        prepayId: bill,
        package: `prepay_id=${bill}`,
        timeStamp: String(Math.floor(Date.now() / 1000)),
        nonceStr: bill.slice(0, 15),
        signType: 'RSA',
        paySign: bill,
      }

route('POST order/pay', ({ data, me }) => {
  const payType = Number(data.payType) as PayType
  const { type } = ownOrder('lnq', data.orderId, me)
  const order = unpaidOrder('lnq', type, data.orderId, me)
  const { id, subject } = order
  if (payType === 1 || payType === 2) return replyOf(payType, payOrder(order, PLATFORM.from, {}, me) as string)
  if (![4, 5, 6].includes(payType)) throw new Refusal('暂不支持该支付方式')

  const { coinNum, rest } = coverOf(order, me)
  if (!coinNum || (payType === 4 && rest)) throw new Refusal('金币不足', TOO_FEW)
  if (rest)
    return replyOf(payType, createPayment({ kind: COINS, orderId: `${id} ${coinNum} ${me.id}`, subject, cents: rest }))
  coins.take(me.id, coinNum, subject)
  completeOrder(id, { from: COINS, points: coinNum })
  return null
})
/** Take the coins together with the payment. If they were spent in the meantime, the payment fails. */
onPaid(COINS, (paid) => {
  const [id, coinNum, personId] = paid.split(' ')
  coins.take(personId, Number(coinNum), ownOrder('lnq', id, people.get(personId)!).subject)
  completeOrder(id, PLATFORM)
})

route('GET coin/myCoin', ({ me }) => {
  const today = dayText(Date.now())
  const gained = coins.bills(me.id, today.slice(0, 7), ['in']).rows
  const isToday = ({ createdAt }: { createdAt: number }) => dayText(createdAt) === today
  return {
    balance: coins.balance(me.id),
    today: gained.filter(isToday).reduce((sum, { cents }) => sum + cents, 0),
  }
})
const kinds = { out: 1, in: 2, refund: 3 } as const
route('POST coin/myCoinDetailsPage', ({ me, data }) => {
  const all = coins.entriesOf(me.id)
  const records = pageOf(all, data).map(({ id, text, cents, kind, createdAt }) => ({
    detailsId: id,
    name: text,
    createDate: timeText(createdAt),
    coinType: kinds[kind as keyof typeof kinds],
    coinNum: cents > 0 ? `+${cents}` : String(cents),
  }))
  return { records, total: all.length }
})
