import { Refusal } from '../request/area'
import { between, oneOf, table, type Row } from '../store'
import { monthOf } from '../time/times'

export interface LedgerEntry extends Row {
  purse: string
  personId: string
  /** Some balances are in whole coins or points instead of cents. Negative if the balance decreases. */
  cents: number
  text: string
  /** "in", "out", or another kind such as "refund" or "withdrawal". */
  kind: string
  /** The id of a related user or record. */
  about?: string
}
const entries = table<LedgerEntry>('purse_entries', 'personId')
entries.keepAfterDeletion()

export const yuan = (cents: number) => (cents / 100).toFixed(2)
/** Converts an amount in yuan to cents. Throws a refusal if it is invalid or 0. */
export function centsOf(typed: unknown): number {
  // Users also type "5." and ".5".
  const cents = /^(?=\.?\d)\d{0,9}(\.\d{0,2})?$/.test(String(typed)) ? Math.round(Number(typed) * 100) : 0
  if (!cents) throw new Refusal('请输入正确的金额')
  return cents
}

/** Returns functions to read and change one kind of balance, such as the coins of a mini-app. */
export function ledger(name: string) {
  /** Returns a user's balance, in the unit of `cents`: the current one, or the one at the time `at`. */
  const balance = (personId: string, at?: number) =>
    entries.sum('cents', { purse: name, personId, createdAt: at === undefined ? undefined : between(0, at) })
  const add = (
    personId: string,
    cents: number,
    text: string,
    { kind = cents < 0 ? 'out' : 'in', ...more }: Partial<Pick<LedgerEntry, 'kind' | 'about' | 'createdAt'>> = {},
  ) => entries.add({ purse: name, personId, cents, text, kind, ...more })
  return {
    balance,
    add,
    /** Newest first. */
    entriesOf: (personId: string) => entries.find({ purse: name, personId }, { newest: true }),
    take(personId: string, cents: number, text: string, kind?: string) {
      if (balance(personId) < cents) throw new Refusal('余额不足')
      return add(personId, -cents, text, { kind })
    },
    /** Returns the entries of a month such as "2026-04", newest first. `total` and `cents` include all pages. */
    bills(personId: string, month: string, kinds?: string[], page?: { limit: number; offset: number }) {
      const match = { purse: name, personId, createdAt: between(...monthOf(month)), kind: kinds && oneOf(kinds) }
      return {
        rows: entries.find(match, { newest: true, ...page }),
        total: entries.count(match),
        cents: entries.sum('cents', match),
      }
    },
  }
}
export type Ledger = ReturnType<typeof ledger>
