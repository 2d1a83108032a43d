import { Refusal } from './area'
import { table, type Row } from './store'

interface PurseEntry extends Row {
  purse: string
  personId: string
  /** Below zero when money went out. */
  cents: number
  text: string
}
const entries = table<PurseEntry>('purse_entries', 'personId')

export const yuan = (cents: number) => (cents / 100).toFixed(2)

/** Money that people hold in one mini-app: a balance is the sum of its entries. */
export function purse(name: string) {
  const of = (personId: string) => entries.find({ purse: name, personId }, { newest: true })
  const balance = (personId: string) => of(personId).reduce((sum, { cents }) => sum + cents, 0)
  return {
    /** Newest first. */
    of,
    balance,
    add: (personId: string, cents: number, text: string, createdAt?: number) =>
      entries.add({ purse: name, personId, cents, text, createdAt }),
    take(personId: string, cents: number, text: string) {
      if (balance(personId) < cents) throw new Refusal('余额不足')
      return entries.add({ purse: name, personId, cents: -cents, text })
    },
  }
}
export type Purse = ReturnType<typeof purse>
