import { handlers, Refusal, Reply, type Data } from './shared/request/area'
import { people, type Person } from './shared/request/people'
import { newId, tables, Condition, transaction, type Row, type Table } from './shared/store'

/**
 * Tries all endpoints without a list of their parameters: proxies record which fields a handler reads, and in which
 * tables it looks for them.
 */
type Entry = Row & { [field: string]: unknown }
export const allTables = () => [...tables.values()] as unknown as Table<Entry>[]
/** Returns all ids in a value, also those within longer strings. */
export const idsIn = (value: unknown): string[] => JSON.stringify(value ?? null).match(/\b\d{19}\b/g) ?? []

let last = 1
/** Pseudo-random, the same in each run. */
export const random = () => (last = (last * 48271) % 0x7fffffff) / 0x7fffffff
const pick = <T>(from: T[]): T => from[Math.floor(random() * from.length)]

/** Changes made by a request, such as "changes addresses.phone", with the record before the change. */
let writes: { what: string; row: Entry }[] = []
/** Whether a request is running. Other changes come from jobs that earlier requests have started, and are ignored. */
let isCalling = false
const note = (write: (typeof writes)[number]) => void (isCalling && writes.push(write))
/** Endpoint and field for each fake id. */
const baits: string[] = []
const baitFor = (asker: string) => `7${String(baits.push(asker)).padStart(17, '0')}0`
/** Tables in which an endpoint looks for a field, such as "addresses.id". */
const places = new Map<string, Set<string>>()

/** Records all queries and changes from now on. */
export function watchTables() {
  for (const table of allTables()) {
    const { name, find, add, change, remove } = table
    table.find = (match = {}, order) => {
      for (const [field, value] of Object.entries(match))
        for (const id of idsIn(value instanceof Condition ? value.values : value)) {
          // Ignore the last digit, as user ids differ in it by backend.
          const asker = id.startsWith('7') && baits[Number(id.slice(1, -1)) - 1]
          if (asker) places.set(asker, (places.get(asker) ?? new Set()).add(`${name}.${field}`))
        }
      return find(match, order)
    }
    table.add = (draft) => {
      const row = add(draft)
      note({ what: `adds ${name}`, row })
      return row
    }
    table.change = (id, changes, expected) => {
      const row = table.get(id)!
      const changed = change(id, changes, expected)
      for (const field in changed && changes) note({ what: `changes ${name}.${field}`, row })
      return changed
    }
    table.remove = (match) => {
      for (const row of isCalling ? table.find(match) : []) note({ what: `removes ${name}`, row })
      return remove(match)
    }
  }
}

class Undone extends Error {}
/** Sends a request and rolls back its changes. With `mayAdd`, they are kept if they only add records. */
export async function call(path: string, me: Person, valueOf: (field: string) => unknown, { mayAdd = false } = {}) {
  writes = []
  const data: Data = {}
  const ask = (field: string) => {
    const value = valueOf(field)
    // Query parameters are always strings.
    return (data[field] = path.endsWith(' GET') && value !== undefined ? String(value) : value)
  }
  const form = new Proxy(data, {
    get: (_, name) =>
      typeof name === 'symbol' || name in data || name in Object.prototype ? Reflect.get(data, name) : ask(name),
  })
  const url = 'http://app/'
  const req = {
    param: (name: string) => String(data[`:${name}`] ?? ask(`:${name}`)),
    url,
    raw: new Request(url),
    header() {},
  }
  const context = { req, header() {}, json: (body: unknown) => body }
  let result: unknown
  const work = () => {
    result = handlers.get(path)!({ data: form, me, token: '', device: '', address: '', context } as never)
    if (!mayAdd || writes.some(({ what }) => !what.startsWith('adds'))) throw new Undone()
  }
  try {
    try {
      isCalling = true
      transaction(work)
    } catch (error) {
      if (!(error instanceof Undone)) throw error
    } finally {
      isCalling = false
    }
    const answer = await result
    return { data, writes, answer: JSON.stringify(answer instanceof Reply ? { ...answer } : answer) ?? '' }
  } catch (error) {
    return { data, error: error as Error, writes: [], answer: '' }
  }
}

/** Example values: those of records by field name, and the ones below. */
const examples = new Map<string, unknown[]>()
export const PROOF = '/uploads/papers/proof.jpg'
const PLAIN = [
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
export function learn(value: unknown, name = '') {
  const known = examples.get(name) ?? []
  if (known.length < 30 && !known.includes(value)) examples.set(name, [...known, value])
  if (value && typeof value === 'object')
    for (const [key, part] of Object.entries(value)) learn(part, Array.isArray(value) ? name : key)
}

/** Data of successful requests and of those with a new result, by endpoint. */
export const ways = new Map<string, Data[]>()
const outcomes = new Set<string>()
/** Limits per endpoint: attempts without a new result, successful responses, and stored examples. */
const [IDLE, ENOUGH, MOST] = [200, 2, 50]

/** Sends requests to all endpoints as this user, and stores the successful ones in `ways`. */
export async function live(me: Person) {
  for (const path of handlers.keys()) {
    const known = ways.get(path) ?? []
    ways.set(path, known)
    // Seed by path, so that each endpoint gets the same values whatever happens to others.
    last = Buffer.from(path + known.length).reduce((sum, letter) => (sum * 31 + letter) % 1e9, 7)
    const rowsIn = (name: string) => {
      const table = tables.get(name) as unknown as Table<Entry>
      const own = table.find({ personId: me.id }, { newest: true, limit: 30 })
      return own.length ? own : table.find({}, { newest: true, limit: 200 })
    }
    /** Price named in the last refusal. */
    let price: unknown
    for (let idle = 0, answers = 0; idle < IDLE && answers < ENOUGH; idle++) {
      const like = pick(known) ?? {}
      const valueOf = (field: string) => {
        if (/passw|mima/i.test(field)) return '202612'
        // Use the default page and size.
        if (/^(_?p_|page|limit|size)/i.test(field)) return undefined
        if (price && /^(pay)?money$|^price$|amount/i.test(field)) return price
        const asker = `${path} ${field}`
        const at = [...(places.get(asker) ?? [])]
        if (at.length && random() < 0.8) {
          const [table, column] = pick(at).split('.')
          return pick(rowsIn(table))?.[column]
        }
        if (field in like && random() < 0.8) return like[field]
        if (!at.length && random() < 0.3) return baitFor(asker)
        return pick((random() < 0.7 && examples.get(field)) || PLAIN)
      }
      // For bodies that are lists, the list is in this field.
      const fill = (field: string) => (field === 'list' ? [valueOf(field)].flat() : valueOf(field))
      const { data, error, writes } = await call(path, me, fill, { mayAdd: true })
      price = error instanceof Refusal && (error.map as Data | undefined)?.money
      const outcome = `${path} ${error?.message ?? writes.map(({ what }) => what)}`
      const isNew = !outcomes.has(outcome) && known.length < MOST
      outcomes.add(outcome)
      if (isNew) idle = 0
      else if (!error) answers++
      if (isNew || !error) known.push(data)
    }
  }
}

/** Returns the ids of a user and of all their records. */
export const idsOf = ({ id }: Person) =>
  new Set([id, ...allTables().flatMap((table) => table.find({ personId: id }).flatMap((row) => idsIn(row.id)))])

/** Creates a user with the same roles but no contacts: copies all records that involve no other users. */
export function twinOf({ id }: Person, phone: string): Person {
  const others = people.find().flatMap((person) => (person.id === id ? [] : person.id))
  const isAlone = (ids: string[]) => ids.includes(id) && !others.some((other) => ids.includes(other))
  const all = allTables().flatMap((table) => table.find().map((row) => ({ table, row })))
  const rows = all.filter(({ row }) => idsIn(row.id).length && isAlone(idsIn(row)))
  const ids = new Map(rows.map(({ row }) => [row.id, newId().slice(0, -1) + '0']))
  for (const { table, row } of rows)
    table.add(JSON.parse(JSON.stringify(row).replace(/\d{19}/g, (id) => ids.get(id) ?? id)))
  return people.change(ids.get(id)!, { phone })!
}
