import type { Position } from 'records/positions'
import { define, onReindex, recordWrite, prepare } from './database'
import { allOf, oneOf, Condition } from './match'
import { bestOf, MANY_MATCHES, placeIndex, wordIndex, type Texts } from './search'

export {
  withTemporaryDatabase,
  asSideEffect,
  closeStore,
  convertRecords,
  afterCommit,
  openStore,
  transaction,
  writtenRecords,
} from './database'
export { between, anyOf, containing, not, oneOf, Condition } from './match'

export interface Row {
  id: string
  /** Time in ms. By default, when the record was added. */
  createdAt: number
}
type Fields<T> = Partial<Omit<T, 'createdAt'>>
/** Conditions for a search: a value or a `Condition` for each field, and `words` to look for. */
export type Match<T> = { [Field in keyof T]?: T[Field] | Condition } & { words?: unknown }
interface Located {
  name: string
  around(place: Position): Iterable<string[]>
}
/** For fields with the id of another record: the table of that record, as in `{ companyId: companies }`. */
type Links<T> = { [Field in keyof T]?: Located }
type Draft<T extends Row> = Omit<T, 'id' | 'createdAt'> & { id?: string; createdAt?: number }
export interface FindOptions<T> {
  by?: keyof T & string
  newest?: boolean
  /** Sorts by distance; without latitude and longitude, newest first. */
  near?: { latitude?: unknown; longitude?: unknown }
  /** Uses the location of linked records: `{ companyId: companies }`. */
  at?: Links<T>
  limit?: number
  offset?: number
}

let last = 0
/** Returns an id of nineteen digits, larger than all earlier ones. */
export function newId(): string {
  last = Math.max(last + 1, Date.now() * 1000)
  return String(last) + String(Math.floor(Math.random() * 1000)).padStart(3, '0')
}

/**
 * Returns another id for a record, for lists whose entries need their own ids. Converting it again returns the original
 * id.
 */
export const secondId = (id: string) => String(9 - Number(id[0])) + id.slice(1)

/** Converts a value for a query. Lists become JSON, as the driver would pass their items as separate values. */
const sqlValue = (value: unknown) => {
  if (typeof value === 'boolean') return Number(value)
  return value && typeof value === 'object' ? JSON.stringify(value) : (value ?? null)
}

/** Functions that delete a user's records, by table. */
const deletions = new Map<string, (personId: string) => void>()
/** Deletes a user's records, except those that others need. */
export const removeAllOf = (personId: string) => deletions.forEach((remove) => remove(personId))

const usedNames = new Set<string>()
/** Throws an error if the name is already used. Otherwise, two modules would share their records. */
export function reserveName(name: string) {
  if (usedNames.has(name)) throw new Error(`Two modules use the table "${name}"`)
  usedNames.add(name)
}

/** Number of characters after which a search by topic is cut off, as long ones block other requests. */
const MAX_TOPIC_LENGTH = 50

export const tables = new Map<string, Table<Row>>()

export function table<T extends Row>(name: string, ...indexed: (keyof T & string)[]) {
  reserveName(name)
  // `writtenRecords` joins the table and the id with a space, so the name can't contain one.
  if (name.includes(' ')) throw new Error(`Table names can't contain spaces: "${name}"`)
  define(`CREATE TABLE IF NOT EXISTS "${name}" (id TEXT PRIMARY KEY, createdAt INTEGER, record TEXT)`)
  define(`CREATE INDEX IF NOT EXISTS "${name}_in_time" ON "${name}" (createdAt, id)`)
  if ((indexed as string[]).includes('personId')) {
    const removal = `DELETE FROM "${name}" WHERE json_extract(record, '$.personId') IS ?`
    deletions.set(name, (personId) => void prepare(removal).run(personId))
  }
  for (const field of indexed) {
    // Ordered by time, so that the newest rows are found quickly.
    const columns = `json_extract(record, '$.${field}'), createdAt, id`
    define(`CREATE INDEX IF NOT EXISTS "${name}_${field}_in_time" ON "${name}" (${columns})`)
    define(`DROP INDEX IF EXISTS "${name}_${field}"`)
  }

  // Returns the SQL for a field. Its name always comes from the program, never from users.
  const column = (field: string) =>
    field === 'id' || field === 'createdAt' ? `"${name}".${field}` : `json_extract("${name}".record, '$.${field}')`
  let search: ReturnType<typeof wordIndex<T>> | undefined
  let map: ReturnType<typeof placeIndex> | undefined
  /**
   * Returns a WHERE clause with its values. `inOrder` lets SQLite read the rows in their final order instead of sorting
   * them later.
   */
  function where({ words, ...match }: Match<T>, { inOrder = false, by = '' } = {}) {
    const sign = inOrder ? '+' : ''
    const tests = Object.entries(match)
      .filter(([, value]) => value !== undefined)
      .map(([field, value]) => {
        // Don't use this field's index if the rows are sorted by another field.
        if (!(value instanceof Condition))
          return { sql: `${by && field !== by ? sign : ''}${column(field)} IS ?`, values: [value] }
        return { sql: value.sql((field === by ? '' : sign) + column(field)), values: value.values }
      })
    if (words !== undefined) {
      for (const { sql, values } of words instanceof Condition ? [words] : search!.tests(words))
        tests.push({ sql: sql(sign + column('id')), values })
    }
    const sql = tests.map(({ sql }) => sql).join(' AND ')
    return { sql: sql && ' WHERE ' + sql, values: tests.flatMap(({ values }) => values.map(sqlValue)) }
  }
  const read = (row: unknown) => JSON.parse((row as { record: string }).record) as T
  function hasManyMatches(match: Match<T>, by?: string) {
    if (!by && match.words === undefined && !Object.values(match).some((value) => value instanceof Condition))
      return false
    // Searches for rare words don't get here, and looking up frequent ones takes long.
    const { sql, values } = where({ ...match, words: undefined })
    const found = prepare(`SELECT count(*) AS n FROM (SELECT 1 FROM "${name}"${sql} LIMIT ${MANY_MATCHES})`).get(
      ...values,
    )
    return (found as { n: number }).n === MANY_MATCHES
  }
  /** If one of the words is rare, limits the search to the records that contain it. This is faster. */
  function withRareWord(match: Match<T>): Match<T> | undefined {
    const { words, id } = match
    if (words === undefined || typeof id === 'string') return
    if (words instanceof Condition) return match
    const ids = search!.withRareWord(words)
    return ids && { ...match, id: id instanceof Condition ? allOf(id, oneOf(ids)) : oneOf(ids) }
  }
  function exists(match: Match<T>) {
    const { sql, values } = where(match, { by: 'id', inOrder: true })
    return Boolean(prepare(`SELECT 1 FROM "${name}"${sql} LIMIT 1`).get(...values))
  }
  function nearest(match: Match<T>, place: Position, { at = {}, limit = Infinity, offset = 0 }: FindOptions<T>): T[] {
    const [[field, { around }] = ['id' as const, self]] = Object.entries(at) as [keyof T & string, Located][]
    const found: T[] = []
    for (const ids of around(place)) {
      const own = match[field]
      const here = own instanceof Condition ? allOf(own, oneOf(ids)) : oneOf(ids)
      const rank = new Map(ids.map((id, rank) => [id, rank]))
      const rows = self.find({ ...match, [field]: here }, { newest: true })
      found.push(...rows.sort((a, b) => rank.get(a[field] as string)! - rank.get(b[field] as string)!))
      if (found.length >= offset + limit) break
    }
    return found.slice(offset, offset + limit)
  }

  const self = {
    name,
    /** Lets `words` find records by these texts, and by the texts of linked records. */
    searchBy(textsOf: (row: T) => Texts, links: Links<T> = {}) {
      search = wordIndex(name, textsOf, links as Record<string, Located>)
      onReindex(() => {
        search!.clear()
        for (const row of prepare(`SELECT record FROM "${name}"`).iterate()) search!.write(read(row))
      })
    },
    /** Lets `near` sort records by their latitude and longitude. */
    onMap() {
      map = placeIndex(name)
      onReindex(map.fill)
    },
    /**
     * Keeps records when their owner's account is deleted. `reduce` returns changes to a record, or `undefined` to
     * delete it.
     */
    keepAfterDeletion(reduce?: (row: T) => Fields<T> | undefined) {
      deletions.delete(name)
      if (!reduce) return
      deletions.set(name, (personId) => {
        for (const row of self.find({ personId } as unknown as Match<T>)) {
          const changes = reduce(row)
          if (changes) self.change(row.id, changes)
          else self.remove({ id: row.id } as Match<T>)
        }
      })
    },
    /** Ids of records around a place, nearest first, a few at a time. */
    around: (place: Position) => map!.around(place),
    get: (id: string): T | undefined => self.find({ id } as Match<T>)[0],
    first: (match: Match<T>, order?: FindOptions<T>): T | undefined => self.find(match, { ...order, limit: 1 })[0],
    find(match: Match<T> = {}, order: FindOptions<T> = {}): T[] {
      const { by, newest, near, limit = -1, offset = 0 } = order
      const [latitude, longitude] = [Number(near?.latitude), Number(near?.longitude)]
      if (latitude && longitude) return nearest(match, { latitude, longitude }, order)
      const few = withRareWord(match)
      const { sql, values } = few
        ? where(few, { by: 'id', inOrder: true })
        : where(match, { by, inOrder: limit >= 0 && hasManyMatches(match, by) })
      const direction = newest || near ? 'DESC' : 'ASC'
      const sorted = [...(by ? [by] : []), 'createdAt', 'id'].map((field) => `${column(field)} ${direction}`)
      const all = prepare(`SELECT record FROM "${name}"${sql} ORDER BY ${sorted.join()} LIMIT ? OFFSET ?`)
      return all.all(...values, limit, offset).map(read)
    },
    /**
     * Returns conditions for records about a topic: those that contain the whole text or, if there are none, its rarest
     * pairs of characters. Use them for the list and for its total.
     */
    about(topic: unknown, match: Match<T> = {}): Match<T> {
      const text = String(topic ?? '')
        .trim()
        .slice(0, MAX_TOPIC_LENGTH)
      if (!text) return match
      const exact = { ...match, words: [match.words, text].filter(Boolean).join(' ') }
      const withWord = search!.withRareWord(exact.words)
      // Looking for a record with frequent words would take long, and there is nearly always one.
      if (!withWord || (withWord.length && exists(withRareWord(exact) ?? exact))) return exact
      const found = bestOf(search!.topics.find(text, where(match)))
      return { ...match, words: oneOf(found.map(({ id }) => id)) }
    },
    /** Returns the suitable records that fit a topic best, the best first. */
    bestMatches(topic: string, match: Match<T>, isSuitable: (row: T) => boolean): T[] {
      const found = search!.topics.find(topic, where(match)).map(({ id, score }) => ({ row: self.get(id)!, score }))
      return bestOf(found.filter(({ row }) => isSuitable(row))).map(({ row }) => row)
    },
    /** Returns a condition for a field that refers to these records: `{ companyId: companies.matching({ … }) }`. */
    matching(match: Match<T>): Condition {
      const { sql, values } = where(match)
      return new Condition((column) => `${column} IN (SELECT id || '' FROM "${name}"${sql})`, values)
    },
    count(match: Match<T> = {}): number {
      const { sql, values } = where(match)
      return (prepare(`SELECT count(*) AS n FROM "${name}"${sql}`).get(...values) as { n: number }).n
    },
    sum(field: keyof T & string, match: Match<T>): number {
      const { sql, values } = where(match)
      return (prepare(`SELECT total(${column(field)}) AS n FROM "${name}"${sql}`).get(...values) as { n: number }).n
    },
    add(draft: Draft<T>): T {
      const row = { ...draft, id: draft.id ?? newId(), createdAt: draft.createdAt ?? Date.now() } as unknown as T
      prepare(`INSERT INTO "${name}" VALUES (?, ?, ?)`).run(row.id, row.createdAt, JSON.stringify(row))
      search?.write(row)
      recordWrite(`${name} ${row.id}`, (row as { personId?: unknown }).personId)
      return row
    },
    /** Returns the changed record, or `undefined` if there is none that matches `expected`. */
    change(id: string, changes: Fields<T>, expected: Match<T> = {}): T | undefined {
      const row = self.get(id)
      if (!row) return undefined
      const changed = { ...row, ...changes, id }
      const { sql, values } = where({ ...expected, id } as Match<T>)
      const done = prepare(`UPDATE "${name}" SET record = ?${sql}`).run(JSON.stringify(changed), ...values)
      if (!done.changes) return undefined
      search?.write(changed)
      recordWrite(`${name} ${id}`)
      return changed
    },
    remove(match: Match<T>) {
      const { sql, values } = where(match)
      if (!sql) throw new Error('A removal needs conditions')
      const removed = prepare(`DELETE FROM "${name}"${sql} RETURNING id`).all(...values) as { id: string }[]
      for (const { id } of removed) recordWrite(`${name} ${id}`)
      return removed.length
    },
  }
  tables.set(name, self as unknown as Table<Row>)
  return self
}
export type Table<T extends Row> = ReturnType<typeof table<T>>
