/*
 * Calculates what a paid term costs and how long it lasts, from a daily price in cents and the
 * term's label.
 */
import type { PaidTerm } from 'contract/frs/payments'
import { Refusal } from '../shared/request/area'
import { yuan } from '../shared/money/ledger'

/**
 * Longer terms are cheaper per day. For 330 cents a day, 90 days give 330 × 90 × 0.9 = 26730,
 * rounded to 26700 cents.
 */
const terms = [
  { data: '30天', days: 30, priceFactor: 1 },
  { data: '90天', days: 90, priceFactor: 0.9 },
  { data: '180天', days: 180, priceFactor: 0.8 },
  { data: '365天', days: 365, priceFactor: 0.7 },
]
type Term = (typeof terms)[number]

/** Returns the price in cents, rounded to whole yuan. */
const costOf = (dailyPrice: number, { days, priceFactor }: Term) =>
  Math.round((dailyPrice * days * priceFactor) / 100) * 100

export const termPrices = (dailyPrice: number) =>
  terms.map((term): PaidTerm => ({ data: term.data, money: yuan(costOf(dailyPrice, term)) }))

/**
 * Only an exact label is accepted; there is no default term, so a wrong one stops the order.
 */
function termByLabel(text: unknown): Term {
  const term = terms.find(({ data }) => data === text)
  if (!term) throw new Refusal('请选择付费期限')
  return term
}
export const priceOf = (dailyPrice: number, text: unknown) => costOf(dailyPrice, termByLabel(text))
export const daysOf = (text: unknown) => termByLabel(text).days
