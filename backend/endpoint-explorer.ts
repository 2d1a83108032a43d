/**
 * Calls the handlers of endpoints without knowing their parameters. Finds out which fields a handler reads, and in
 * which tables it searches for their values.
 */

import { Refusal, Reply, type Data } from './shared/request/area'
import { people, type Person } from './shared/request/people'
import { handlersForTests } from './shared/request/routes'
import { newId, tables, Condition, transaction, type Row, type Table } from './shared/store'

type Entry = Row & { [field: string]: unknown }
export const allTables = () => [...tables.values()] as unknown as Table<Entry>[]
/** Returns all ids in a value, also those within longer strings. */
export const idsIn = (value: unknown): string[] => JSON.stringify(value ?? null).match(/\b\d{19}\b/g) ?? []

let randomState = 1
export const seededRandom = () => (randomState = (randomState * 48271) % 0x7fffffff) / 0x7fffffff
const pick = <T>(from: T[]): T => from[Math.floor(seededRandom() * from.length)]

/**
 * Changes made by the current request, such as "changes addresses.phone". `row` is the added record, or the record
 * before the change.
 */
let writes: { action: string; row: Entry }[] = []
/** Whether a request is running. Other changes, such as those made by jobs, are ignored. */
let isRequestRunning = false
const recordWrite = (write: (typeof writes)[number]) => void (isRequestRunning && writes.push(write))
/** For each fake id: the endpoint and the field for which it was sent. */
const fakeIdSources: string[] = []
const fakeIdFor = (source: string) => `7${String(fakeIdSources.push(source)).padStart(17, '0')}0`
/** For each endpoint and field: the columns in which the handler searches for the value, such as "addresses.id". */
const lookups = new Map<string, Set<string>>()

export function watchTables() {
  for (const table of allTables()) {
    const { name, find, add, change, remove } = table
    table.find = (match = {}, order) => {
      for (const [field, value] of Object.entries(match))
        for (const id of idsIn(value instanceof Condition ? value.values : value)) {
          // Ignore the last digit: in the ids of users, it depends on the backend.
          const source = id.startsWith('7') && fakeIdSources[Number(id.slice(1, -1)) - 1]
          if (source) lookups.set(source, (lookups.get(source) ?? new Set()).add(`${name}.${field}`))
        }
      return find(match, order)
    }
    table.add = (draft) => {
      const row = add(draft)
      recordWrite({ action: `adds ${name}`, row })
      return row
    }
    table.change = (id, changes, expected) => {
      const row = table.get(id)!
      const changed = change(id, changes, expected)
      for (const field in changed && changes) recordWrite({ action: `changes ${name}.${field}`, row })
      return changed
    }
    table.remove = (match) => {
      for (const row of isRequestRunning ? table.find(match) : []) recordWrite({ action: `removes ${name}`, row })
      return remove(match)
    }
  }
}

class Rollback extends Error {}
/** Runs an endpoint's handler and rolls back its changes. With `mayAdd`, they are kept if they only add records. */
export async function tryRequest(
  path: string,
  me: Person,
  valueOf: (field: string) => unknown,
  { mayAdd = false } = {},
) {
  writes = []
  const data: Data = {}
  const readField = (field: string) => {
    const value = valueOf(field)
    // Query parameters are always strings.
    return (data[field] = path.endsWith(' GET') && value !== undefined ? String(value) : value)
  }
  const form = new Proxy(data, {
    get: (_, name) =>
      typeof name === 'symbol' || name in data || name in Object.prototype ? Reflect.get(data, name) : readField(name),
  })
  const url = 'http://app/'
  const req = {
    param: (name: string) => String(data[`:${name}`] ?? readField(`:${name}`)),
    url,
    raw: new Request(url),
    header() {},
  }
  const context = { req, header() {}, json: (body: unknown) => body }
  function run(work: () => unknown) {
    let result: unknown
    try {
      isRequestRunning = true
      transaction(() => {
        result = work()
        if (!mayAdd || writes.some(({ action }) => !action.startsWith('adds'))) throw new Rollback()
      })
    } catch (error) {
      if (!(error instanceof Rollback)) throw error
    } finally {
      isRequestRunning = false
    }
    return result
  }
  const request = { data: form, me, token: '', device: '', ipAddress: '', context }
  try {
    const result = await run(() => handlersForTests.get(path)!(request as never))
    // After slow work, a function writes the data.
    const answer = typeof result === 'function' ? run(() => result()) : result
    return { data, writes, answer: JSON.stringify(answer instanceof Reply ? { ...answer } : answer) ?? '' }
  } catch (error) {
    return { data, error: error as Error, writes: [], answer: '' }
  }
}

/** Example values from records, by field name. */
const examples = new Map<string, unknown[]>()
export const PROOF = '/uploads/papers/proof.jpg'
const DEFAULT_VALUES = [
  ...'012345',
  0,
  1,
  2,
  '10',
  '测试',
  '2026-12-25',
  '2026-12-20',
  '2026-12',
  2026,
  '320508',
  '/seed/work-01.jpg',
  PROOF,
]
export function addExamples(value: unknown, name = '') {
  const known = examples.get(name) ?? []
  if (known.length < 30 && !known.includes(value)) examples.set(name, [...known, value])
  if (value && typeof value === 'object')
    for (const [key, part] of Object.entries(value)) addExamples(part, Array.isArray(value) ? name : key)
}

/** By endpoint: data of requests that succeeded or had a new result. */
export const knownRequests = new Map<string, Data[]>()
const outcomes = new Set<string>()
/** Limits for each endpoint. */
const [MAX_IDLE_ATTEMPTS, MAX_SUCCESSES, MAX_EXAMPLES] = [200, 2, 50]

/** Explores all endpoints except uploads as this user, and fills `knownRequests`. */
export async function exploreEndpoints(me: Person) {
  for (const path of handlersForTests.keys()) {
    const known = knownRequests.get(path) ?? []
    knownRequests.set(path, known)
    // Always use the same random numbers for an endpoint, even if other endpoints change.
    randomState = Buffer.from(path + known.length).reduce((sum, letter) => (sum * 31 + letter) % 1e9, 7)
    const rowsIn = (name: string) => {
      const table = tables.get(name) as unknown as Table<Entry>
      const own = table.find({ personId: me.id }, { newest: true, limit: 30 })
      return own.length ? own : table.find({}, { newest: true, limit: 200 })
    }
    let price: unknown
    for (let idle = 0, successes = 0; idle < MAX_IDLE_ATTEMPTS && successes < MAX_SUCCESSES; idle++) {
      const example = pick(known) ?? {}
      const valueOf = (field: string) => {
        if (/passw|mima/i.test(field)) return '202612'
        if (/^(_?p_|page|limit|size)/i.test(field)) return undefined
        if (price && /^(pay)?money$|^price$|amount/i.test(field)) return price
        const source = `${path} ${field}`
        const columns = [...(lookups.get(source) ?? [])]
        if (columns.length && seededRandom() < 0.8) {
          const [table, column] = pick(columns).split('.')
          return pick(rowsIn(table))?.[column]
        }
        if (field in example && seededRandom() < 0.8) return example[field]
        if (!columns.length && seededRandom() < 0.3) return fakeIdFor(source)
        return pick((seededRandom() < 0.7 && examples.get(field)) || DEFAULT_VALUES)
      }
      // If the body is a list, it is in the field "list".
      const fill = (field: string) => (field === 'list' ? [valueOf(field)].flat() : valueOf(field))
      const { data, error, writes } = await tryRequest(path, me, fill, { mayAdd: true })
      price = error instanceof Refusal && (error.map as Data | undefined)?.money
      const outcome = `${path} ${error?.message ?? writes.map(({ action }) => action)}`
      const isNew = !outcomes.has(outcome) && known.length < MAX_EXAMPLES
      outcomes.add(outcome)
      if (isNew) idle = 0
      else if (!error) successes++
      if (isNew || !error) known.push(data)
    }
  }
}

export const idsOf = ({ id }: Person) =>
  new Set([id, ...allTables().flatMap((table) => table.find({ personId: id }).flatMap((row) => idsIn(row.id)))])

/** Creates a user with the same roles but no contacts, by copying records that involve no other users. */
export function copyUser({ id }: Person, phone: string): Person {
  const others = people.find().flatMap((person) => (person.id === id ? [] : person.id))
  const involvesOnlyUser = (ids: string[]) => ids.includes(id) && !others.some((other) => ids.includes(other))
  const all = allTables().flatMap((table) => table.find().map((row) => ({ table, row })))
  const rows = all.filter(({ row }) => idsIn(row.id).length && involvesOnlyUser(idsIn(row)))
  const ids = new Map(rows.map(({ row }) => [row.id, newId().slice(0, -1) + '0']))
  for (const { table, row } of rows)
    table.add(JSON.parse(JSON.stringify(row).replace(/\d{19}/g, (id) => ids.get(id) ?? id)))
  return people.change(ids.get(id)!, { phone })!
}
