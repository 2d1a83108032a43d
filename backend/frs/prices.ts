import type { PaidTerm } from 'contract/frs/payments'
import { Refusal } from '../shared/request/area'
import { yuan } from '../shared/money/ledger'

/** Periods for publishing an entry. Longer ones are cheaper per day. */
const terms = [
  { data: '30天', days: 30, share: 1 },
  { data: '90天', days: 90, share: 0.9 },
  { data: '180天', days: 180, share: 0.8 },
  { data: '365天', days: 365, share: 0.7 },
]
type Term = (typeof terms)[number]

/** Returns the price in cents, rounded to whole yuan. */
const costOf = (daily: number, { days, share }: Term) => Math.round((daily * days * share) / 100) * 100

export const termsAt = (daily: number) =>
  terms.map((term): PaidTerm => ({ data: term.data, money: yuan(costOf(daily, term)) }))

function termCalled(text: unknown): Term {
  const term = terms.find(({ data }) => data === text)
  if (!term) throw new Refusal('请选择付费期限')
  return term
}
export const priceOf = (daily: number, text: unknown) => costOf(daily, termCalled(text))
export const daysOf = (text: unknown) => termCalled(text).days
