import Database from 'libsql'

export interface Row {
  id: string
  /** Written by the store. */
  createdAt: number
}
type Fields<T> = Partial<Omit<T, 'createdAt'>>
/** What is looked for: a value, `oneOf` several or one `between` two, for each field. */
type Match<T> = { [Field in keyof T]?: T[Field] | Test }
type Draft<T extends Row> = Omit<T, 'id' | 'createdAt'> & { id?: string; createdAt?: number }
interface Order<T> {
  by?: keyof T & string
  newest?: boolean
  limit?: number
  offset?: number
}

let database: Database.Database | undefined
const definitions: string[] = []
const statements = new Map<string, Database.Statement>()

/** One SQLite file holds everything; `:memory:` forgets it at the end. */
export function openStore(file: string) {
  statements.clear()
  database = new Database(file)
  // What was acknowledged outlives a power cut, too.
  database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;')
  for (const sql of definitions) database.exec(sql)
}
export function closeStore() {
  database?.close()
  database = undefined
}
/** Does work over an empty database that is forgotten afterwards. */
export function aside<T>(work: () => T): T {
  const own = database
  openStore(':memory:')
  try {
    return together(work)
  } finally {
    closeStore()
    database = own
    statements.clear()
  }
}
function define(sql: string) {
  definitions.push(sql)
  database?.exec(sql)
}
function prepare(sql: string): Database.Statement {
  const known = statements.get(sql) ?? database!.prepare(sql)
  statements.set(sql, known)
  return known
}

let busy = false
let waiting: (() => void)[] = []
/** All of it or nothing. Work inside such work belongs to it. */
export function together<T>(work: () => T): T {
  if (busy) return work()
  busy = true
  let stored: (() => void)[] = []
  try {
    const result = database!.transaction(work)()
    stored = waiting
    return result
  } finally {
    busy = false
    waiting = []
    for (const tell of stored) tell()
  }
}
/** Does what others will notice once the work around it is stored, and not at all when that fails. */
export function onceStored(tell: () => void) {
  if (busy) waiting.push(tell)
  else tell()
}

class Test {
  constructor(
    readonly sql: string,
    readonly values: unknown[],
  ) {}
}
export const oneOf = (values: unknown[]) => new Test(`IN (${values.map(() => '?')})`, values)
/** Both ends belong to it. */
export const between = (from: number, to: number) => new Test('BETWEEN ? AND ?', [from, to])

let last = 0
/** Nineteen digits, always larger than the one before: too long for a number, so ids are texts everywhere. */
export function newId(): string {
  last = Math.max(last + 1, Date.now() * 1000)
  return String(last) + String(Math.floor(Math.random() * 1000)).padStart(3, '0')
}

/** Lists are compared as their JSON text: the driver would take one for several values, and move those that follow. */
const plain = (value: unknown) => {
  if (typeof value === 'boolean') return Number(value)
  return value && typeof value === 'object' ? JSON.stringify(value) : (value ?? null)
}

const personal: string[] = []
/** Removes what belongs to a person in all tables but those named. */
export function removeAllOf(personId: string, { except }: { except: string[] }) {
  for (const name of personal.filter((name) => !except.includes(name)))
    prepare(`DELETE FROM "${name}" WHERE json_extract(record, '$.personId') IS ?`).run(personId)
}

/** All tables by their names. */
export const tables = new Map<string, Table<Row>>()

/** Records of one kind, kept as they are; the fields that are looked up get an index. */
export function table<T extends Row>(name: string, ...indexed: (keyof T & string)[]) {
  define(`CREATE TABLE IF NOT EXISTS "${name}" (id TEXT PRIMARY KEY, createdAt INTEGER, record TEXT)`)
  if ((indexed as string[]).includes('personId')) personal.push(name)
  for (const field of indexed) {
    // In the order of time, so that the newest few are found without the others.
    const columns = `json_extract(record, '$.${field}'), createdAt, id`
    define(`DROP INDEX IF EXISTS "${name}_${field}"`)
    define(`CREATE INDEX IF NOT EXISTS "${name}_${field}_in_time" ON "${name}" (${columns})`)
  }

  // Field names come from this program, values from outside: only values are bound.
  const column = (field: string) =>
    field === 'id' || field === 'createdAt' ? field : `json_extract(record, '$.${field}')`
  function where(match: Match<T>) {
    const tests = Object.entries(match)
      .filter(([, value]) => value !== undefined)
      .map(([field, value]) => {
        const { sql, values } = value instanceof Test ? value : new Test('IS ?', [value])
        return { sql: `${column(field)} ${sql}`, values: values.map(plain) }
      })
    const sql = tests.map(({ sql }) => sql).join(' AND ')
    return { sql: sql && ' WHERE ' + sql, values: tests.flatMap(({ values }) => values) }
  }
  const read = (row: unknown) => JSON.parse((row as { record: string }).record) as T

  const self = {
    get: (id: string): T | undefined => self.find({ id } as Match<T>)[0],
    first: (match: Match<T>, order?: Order<T>): T | undefined => self.find(match, { ...order, limit: 1 })[0],
    find(match: Match<T> = {}, { by, newest, limit = -1, offset = 0 }: Order<T> = {}): T[] {
      const { sql, values } = where(match)
      const direction = newest ? 'DESC' : 'ASC'
      const order = `${by ? column(by) + ` ${direction}, ` : ''}createdAt ${direction}, id ${direction}`
      const all = prepare(`SELECT record FROM "${name}"${sql} ORDER BY ${order} LIMIT ? OFFSET ?`)
      return all.all(...values, limit, offset).map(read)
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
      return row
    },
    /** The changed record, or nothing when there is none that still is as `expected`. */
    change(id: string, changes: Fields<T>, expected: Match<T> = {}): T | undefined {
      const row = self.get(id)
      if (!row) return undefined
      const changed = { ...row, ...changes, id }
      const { sql, values } = where({ ...expected, id } as Match<T>)
      const done = prepare(`UPDATE "${name}" SET record = ?${sql}`).run(JSON.stringify(changed), ...values)
      return done.changes ? changed : undefined
    },
    remove(match: Match<T>) {
      const { sql, values } = where(match)
      if (!sql) throw new Error('A removal names what it removes')
      return prepare(`DELETE FROM "${name}"${sql}`).run(...values).changes
    },
  }
  tables.set(name, self as unknown as Table<Row>)
  return self
}
export type Table<T extends Row> = ReturnType<typeof table<T>>
