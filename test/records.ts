import { phoneOf } from '../backend/seed/people'
import { tables } from '../backend/shared/store'

export type Row = Record<string, unknown>
export const table = (name: string) => tables.get(name)!
export const rows = (name: string) => table(name).find() as unknown as Row[]
/** Returns the first matching record of a test user. `as` is their number, from 1. */
export function recordOf(as: number, name: string, matches: (row: Row) => unknown = () => true) {
  const person = rows('people').find(({ phone }) => phone === phoneOf(as - 1))!
  return name === 'people' ? person : rows(name).find((row) => row.personId === person.id && matches(row))!
}
export const idOf = (...args: Parameters<typeof recordOf>) => String(recordOf(...args).id)

/** Runs `work`. Drops the response to the first request that changes data, and all later responses. */
export async function withLostChange(work: () => Promise<void>) {
  const { fetch } = globalThis
  const last = () => rows('deeds').at(-1)?.id
  const before = last()
  globalThis.fetch = async (...call) => {
    const response = await fetch(...call)
    if (last() !== before) throw new TypeError('lost')
    return response
  }
  await work().finally(() => (globalThis.fetch = fetch))
}
