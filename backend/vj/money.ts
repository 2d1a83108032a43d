/*
 * Shows users their wallet: a total over all ledgers, the balances by group, and a page of entries
 * from the voucher ledger. Amounts stay in cents until `yuan` converts them for the answer.
 */
import { area, pagination } from '../shared/request/area'
import { ledger, yuan, type Ledger } from '../shared/money/ledger'
import { timeText } from '../shared/time/times'

const { route } = area('vj')

const vouchers = ledger('vouchers')

/** Balances on the wallet page. The keys are those that the page uses. */
const groups: Record<string, Record<string, Ledger>> = {
  vqapp: { 1: ledger('vq') },
  pmz: { 1: ledger('pmz'), 2: ledger('pmz gifts'), 3: ledger('pmz articles'), 4: ledger('pmz promotion') },
  zvra: { 1: ledger('zvra doctor'), 2: ledger('zvra nurse'), 3: ledger('zvra folk doctor') },
  dvq: { 1: ledger('dvq') },
  djj: { 1: vouchers },
}

route('POST getUserMoney', ({ me }) => {
  const all = Object.values(groups).flatMap((group) => Object.values(group))
  // Adds up the cents first and converts once, so no rounded amounts are summed.
  return { money: yuan(all.reduce((sum, { balance }) => sum + balance(me.id), 0)) }
})
route('GET myMoney', ({ me }) => {
  const balances = Object.entries(groups).map(([name, group]) => {
    // Tests for entries, not for the balance: a ledger whose income and spending cancel out still
    // appears with zero.
    const amounts = Object.entries(group).filter(([, { entriesOf }]) => entriesOf(me.id).length)
    return [name, Object.fromEntries(amounts.map(([key, { balance }]) => [key, yuan(balance(me.id))]))] as const
  })
  // `vqapp` is kept even when it is empty; other groups without entries are left out.
  return Object.fromEntries(balances.filter(([name, amounts]) => name === 'vqapp' || Object.keys(amounts).length))
})
route('POST getIncomeRecords', ({ me, data }) => {
  const entries = vouchers.entriesOf(me.id)
  const { limit, offset } = pagination(data)
  // With limit 20 and offset 40, this takes entries 40 to 59. Since `money` loses its sign,
  // `manne` carries the direction: -500 cents becomes 5 yuan of spending.
  const list = entries.slice(offset, offset + limit).map(({ text, cents, createdAt }) => ({
    title: text,
    money: yuan(Math.abs(cents)),
    // 1 is income, 2 is spending.
    manne: cents < 0 ? 2 : 1,
    createTime: timeText(createdAt),
  }))
  return { list, total: entries.length }
})
