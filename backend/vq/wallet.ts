/*
 * Shows a user's monthly bills and handles top-ups and withdrawals. Money and points are separate
 * ledgers, both counted in whole numbers. A top-up first becomes an order, and the balance grows
 * only when `paid` runs for it.
 */
import type { WalletBill } from 'contract/vq/wallet'
import { area, pagination, Reply } from '../shared/request/area'
import { placeOrder, PLATFORM, sell } from '../shared/money/orders'
import { centsOf, ledger, yuan } from '../shared/money/ledger'
import { timeText } from '../shared/time/times'
import { withdrawals } from '../shared/money/withdrawals'
import { payByCode } from './checkout'

const { route } = area('vq')

const balance = ledger('vq')
const points = ledger('vq points')
const [INCOME, POINTS, SPENDING, WITHDRAWALS] = [1, 2, 3, 4]
const [EARNED, RECHARGED] = ['in', 'recharge']
const kinds: Record<number, string[] | undefined> = {
  [INCOME]: [EARNED, RECHARGED, 'refund'],
  [SPENDING]: ['out'],
  [WITHDRAWALS]: ['withdrawal'],
}

route('GET memberMoneyRecord/searchByMidZhangDan', ({ me, data }) => {
  const type = Number(data.type) || INCOME
  // Month 3 of 2024 becomes "2024-03", padded to two digits; without a month, January is used.
  const month = `${Number(data.year) || new Date().getFullYear()}-${String(Number(data.month) || 1).padStart(2, '0')}`
  const isPoints = type === POINTS
  const { rows } = (isPoints ? points : balance).bills(me.id, month, kinds[type], pagination(data))
  // Amounts appear without a sign, and `manne` tells the direction: -1250 cents becomes the yuan
  // text for 1250 with `manne` 1. Points aren't divided into cents, so they skip `yuan`.
  const bills = rows.map(({ text: title, cents, createdAt }): WalletBill => ({
    title,
    createTime: timeText(createdAt).slice(0, 16),
    money: isPoints ? String(Math.abs(cents)) : yuan(Math.abs(cents)),
    manne: cents < 0 ? 1 : 0,
  }))
  // `shouru` covers only what was earned in the chosen month, without top-ups and refunds, whereas
  // `money` and `score` are the current totals.
  return new Reply('操作成功', bills, {
    money: yuan(balance.balance(me.id)),
    shouru: yuan(balance.bills(me.id, month, [EARNED]).cents),
    score: points.balance(me.id),
  })
})

sell('vq', 'recharge', {
  subject: '余额充值',
  isTopUp: true,
  price: ({ money }) => centsOf(money),
  methods: [PLATFORM],
  paid: ({ personId, cents }) => void balance.add(personId, cents, '余额充值', { kind: RECHARGED }),
})
route('POST member/zhiFuOrder', ({ me, data }) =>
  payByCode(placeOrder('vq', 'recharge', { money: data.money }, me), data.payType, data, me),
)

const withdraw = withdrawals('vq')
route('POST member/yongHuYuTiXian', ({ me, data }) =>
  withdraw(me, data.money, Number(data.type) === 1 ? '微信' : '支付宝', data.mima),
)
