import type { EducationBill } from 'contract/dvq/wallet'
import { area, pagination } from '../shared/request/area'
import { ledger } from '../shared/money/ledger'
import { timeText } from '../shared/time/times'
import { withdrawals } from '../shared/money/withdrawals'

export const earnings = ledger('dvq')

area('frs').route('GET dvqUserMoney/list', ({ me, data }) => {
  const { rows } = earnings.bills(me.id, String(data.date), undefined, pagination(data))
  let balance = rows.length ? earnings.balance(me.id, rows[0].createdAt) : 0
  return rows.map(({ text, cents, createdAt }): EducationBill => {
    const blance = balance / 100
    balance -= cents
    return { name: text, createDate: timeText(createdAt), num: cents / 100, blance }
  })
})

const withdraw = withdrawals('dvq', { minCents: 20 })
const WECHAT = 1
area('dvq').route('POST withdraw', ({ me, data }) =>
  withdraw(me, data.money, Number(data.payType) === WECHAT ? '微信' : '支付宝', data.password),
)
