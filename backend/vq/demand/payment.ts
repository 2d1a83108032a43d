/*
 * Takes the deposit and the service fee of a home service order and settles how the fee is paid.
 * Each `sell` call registers one product: `price` checks the order's state and names the amount,
 * `paid` moves the order on. The routes place such a purchase and hand it to `payByWord`.
 * `billCustomer` stores the amount that the fee product charges later. An order ends here either
 * by payment in the app or by confirmed cash, and both ways go through `returnDeposit`.
 */
import { isBookable, type OrderState } from 'records/vq/demand'
import { area, Refusal, Reply, requireOwn } from '../../shared/request/area'
import { alreadyPaid, placeOrder, PLATFORM, refundOrder, sell } from '../../shared/money/orders'
import type { Person } from '../../shared/request/people'
import { centsOf, ledger, yuan } from '../../shared/money/ledger'
import { BALANCE, payByWord } from '../checkout'
import { contactText, notifyCustomer, notifyProvider, providerText } from './notices'
import { demandOrders, moveOrder, nameOf, publish, type DemandOrder } from './order'

const { route } = area('vq')

/** Deposit for an order, in cents. The customer gets it back when the order ends. */
export const DEPOSIT = 2000

/** Returns the caller's order. Throws a refusal if it isn't in the given state. */
function requireDueOrder(id: unknown, me: Person, state: OrderState): DemandOrder {
  const order = requireOwn(demandOrders, id, me)
  if (order.state === 'cancelled') throw new Refusal('订单已取消')
  // An order that has moved past the expected state stops here, so the same step isn't charged
  // twice.
  if (order.state !== state) throw alreadyPaid()
  return order
}
sell('vq', 'deposit', {
  subject: '上门服务定金',
  price({ id }, me) {
    const { visit } = requireDueOrder(id, me, 'unpaid')
    if (!isBookable(visit)) throw new Refusal('该上门时间已过，请重新选择')
    return DEPOSIT
  },
  methods: [PLATFORM, BALANCE],
  paid: (payment) => publish(payment.params.id, { deposit: payment.id }),
})
route('POST member/fuwudingjin', ({ me, data }) =>
  payByWord(placeOrder('vq', 'deposit', { id: data.orderid }, me), data, me),
)

/**
 * The refund happens while the text is built: the words that `refundOrder` returns follow 定金.
 * Dropping the notice would drop the refund too.
 */
const returnDeposit = (order: DemandOrder) =>
  notifyCustomer(order, `${nameOf(order)}订单已结束，定金${refundOrder(order.deposit)}。${contactText(order)}`)
sell('vq', 'service', {
  subject: '上门服务费用',
  price: ({ id }, me) => requireDueOrder(id, me, 'billed').cents,
  methods: [PLATFORM, BALANCE],
  // With a bill of 9000 cents, the customer pays 9000 and gets the deposit of 2000 back, and the
  // provider's ledger gains 9000.
  paid: ({ params }) =>
    void moveOrder(params.id, 'ended', undefined, {}, (order) => {
      returnDeposit(order)
      ledger('vq').add(order.providerPerson, order.cents, `上门服务收入：${nameOf(order)}`)
      notifyProvider(order, `客户已支付${nameOf(order)}费用${yuan(order.cents)}元，已存入您的余额。`)
    }),
})
route('POST member/payWaiterOrder', ({ me, data }) =>
  payByWord(placeOrder('vq', 'service', { id: data.worderid }, me), data, me),
)

export function billCustomer(id: unknown, me: Person, amount: unknown) {
  // `centsOf` runs before `moveOrder` is entered, so if it throws, the order keeps its state.
  moveOrder(id, 'billed', me, { cents: centsOf(amount) }, (order) =>
    notifyCustomer(order, `${providerText(order)}已完成${nameOf(order)}，请支付${yuan(order.cents)}元。`),
  )
  return new Reply('已提交付款金额')
}

/** Customers choose cash (1) or payment in the app (3); providers confirm the cash (2). */
const statesByChoice: Record<number, OrderState | undefined> = { 1: 'cash', 2: 'ended', 3: 'online' }
route('POST member/offlinePaymentApplication', ({ me, data }) => {
  const state = statesByChoice[Number(data.offlinePayment)]
  if (!state) throw new Refusal('请选择支付方式')
  moveOrder(data.worderid, state, me, {}, (order) => {
    // Confirmed cash ends the order without a ledger entry, as the provider already holds the
    // money. Only the deposit moves.
    if (state === 'ended') returnDeposit(order)
  })
  return new Reply(state === 'ended' ? '已确认收款' : '等待师傅确认')
})
