/*
 * Shows orders of the dating app and takes payments for them in money, in coins or in both, and
 * lists a user's coins. `coinShareOf` splits an amount into coins and remaining cents, both for
 * the preview and for the payment itself. A mixed payment has two phases: POST order/pay creates a
 * bill for the remaining cents without touching the coins, and the `onPaid` handler takes the
 * coins and completes the order once the money arrives.
 */
import type { CoinShare, PaymentParameters, PayType } from 'contract/lnq/orders'
import { onPaid, createPayment } from '../phone'
import { ownOrder, payOrder, PLATFORM, completeOrder, unpaidOrder, type Order } from '../shared/money/orders'
import { ledger, yuan } from '../shared/money/ledger'
import { area, pageOf, Refusal } from '../shared/request/area'
import { people, type Person } from '../shared/request/people'
import { dayText, timeText } from '../shared/time/times'
import { addToOwnProfile } from './user'

const { route } = area('lnq')

const CENTS_A_COIN = 10
const NOT_ENOUGH_COINS = 5000
const COINS = 'lnq coins'
/** Coins of the dating mini-app. Users can pay its orders with them, completely or in part. */
export const coins = ledger(COINS)

addToOwnProfile((me) => ({ lnqCoin: { balance: coins.balance(me.id) } }))

const PAID = 2
const statusOf = ({ paidAt }: Order) => (paidAt ? PAID : 1)

// `ownOrder` comes first, so the details are read only from an order that belongs to the user.
// `yuanjia` stays empty for orders placed without `before`, such as memberships.
route('GET order/getById/:id', ({ context, me }) => {
  const order = ownOrder('lnq', context.req.param('id'), me)
  const { id, cents, subject, createdAt, params } = order
  return {
    total: yuan(cents),
    yuanjia: params.before && yuan(params.before),
    title: subject,
    status: statusOf(order),
    payStatus: statusOf(order),
    outTradeNo: id,
    createDate: timeText(createdAt),
  }
})
route('POST order/query', ({ data, me }) => ({ status: statusOf(ownOrder('lnq', data.orderId, me)) }))

function coinShareOf({ cents }: Order, me: Person): { coinNum: number; remainingCents: number } {
  // Rounds up, so an amount that isn't a multiple of 10 can be paid in coins alone: 15 cents take
  // 2 coins. These are worth 20, which is why the remainder below is kept from going negative.
  const coinNum = Math.min(coins.balance(me.id), Math.ceil(cents / CENTS_A_COIN))
  return { coinNum, remainingCents: Math.max(0, cents - coinNum * CENTS_A_COIN) }
}
route('GET user/coinCount', ({ data, me }): CoinShare => {
  const { coinNum, remainingCents } = coinShareOf(ownOrder('lnq', data.orderId, me), me)
  if (!coinNum) throw new Refusal('金币不足', NOT_ENOUGH_COINS)
  return { coinNum, rmb: yuan(remainingCents) }
})

/**
 * Types 1 and 5 get an Alipay string, types 2 and 6 the fields of a WeChat payment.
 */
const paymentDataOf = (payType: PayType, bill: string): PaymentParameters =>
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
  // The order's own type is needed to ask for it as an unpaid one below.
  const { type } = ownOrder('lnq', data.orderId, me)
  const order = unpaidOrder('lnq', type, data.orderId, me)
  const { id, subject } = order
  // Types 1 and 2 pay the full amount in money. Of the others, 4 uses coins alone, while 5 and 6
  // pay with coins first and the rest in money.
  if (payType === 1 || payType === 2) return paymentDataOf(payType, payOrder(order, PLATFORM.from, {}, me) as string)
  if (![4, 5, 6].includes(payType)) throw new Refusal('暂不支持该支付方式')

  const { coinNum, remainingCents } = coinShareOf(order, me)
  if (!coinNum || (payType === 4 && remainingCents)) throw new Refusal('金币不足', NOT_ENOUGH_COINS)
  if (remainingCents)
    return paymentDataOf(
      payType,
      createPayment({ kind: COINS, orderId: `${id} ${coinNum} ${me.id}`, subject, cents: remainingCents }),
    )
  // Taken before the order is completed: if this throws, the order stays unpaid.
  coins.take(me.id, coinNum, subject)
  completeOrder(id, { from: COINS, points: coinNum })
  return null
})
/** Completes orders that are paid partly in coins. If the coins were spent in the meantime, the payment fails. */
onPaid(COINS, (orderKey) => {
  const [id, coinNum, personId] = orderKey.split(' ')
  // Uses the count from the bill and not the current balance. With a bill for 500 coins and 400
  // left, this throws and `completeOrder` isn't reached.
  coins.take(personId, Number(coinNum), ownOrder('lnq', id, people.get(personId)!).subject)
  completeOrder(id, PLATFORM)
})

route('GET coin/myCoin', ({ me }) => {
  const today = dayText(Date.now())
  // Fetches entries of the kind "in" for a longer period, which `isToday` then narrows down.
  // Refunds have a kind of their own and don't count as received.
  const received = coins.bills(me.id, today.slice(0, 7), ['in']).rows
  const isToday = ({ createdAt }: { createdAt: number }) => dayText(createdAt) === today
  return {
    balance: coins.balance(me.id),
    today: received.filter(isToday).reduce((sum, { cents }) => sum + cents, 0),
  }
})
const coinTypes = { out: 1, in: 2, refund: 3 } as const
route('POST coin/myCoinDetailsPage', ({ me, data }) => {
  const entries = coins.entriesOf(me.id)
  // In this ledger `cents` holds a number of coins. Positive entries get a plus sign, so 500
  // becomes "+500", while negative ones already have their sign.
  const records = pageOf(entries, data).map(({ id, text, cents, kind, createdAt }) => ({
    detailsId: id,
    name: text,
    createDate: timeText(createdAt),
    coinType: coinTypes[kind as keyof typeof coinTypes],
    coinNum: cents > 0 ? `+${cents}` : String(cents),
  }))
  return { records, total: entries.length }
})
