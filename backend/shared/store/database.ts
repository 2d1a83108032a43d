import Database from 'libsql'

let database: Database.Database | undefined
const definitions: string[] = []
const indexings: (() => void)[] = []
const statements = new Map<string, Database.Statement>()

/** One SQLite file holds everything; `:memory:` forgets it at the end. After a change of `version` searches are built anew. */
export function openStore(file: string, version = 0) {
  statements.clear()
  database = new Database(file)
  // What was acknowledged outlives a power cut, too.
  database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;')
  // A second start on the same file, at another port, has its turn, too.
  database.exec('PRAGMA busy_timeout = 5000')
  for (const sql of definitions) database.exec(sql)
  const built = prepare('PRAGMA user_version').get() as { user_version: number }
  if (built.user_version === version) return
  together(() => indexings.forEach((index) => index()))
  database.exec(`PRAGMA user_version = ${version}`)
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
/** Written down anew whenever the program has changed. */
export const indexing = (write: () => void) => void indexings.push(write)
export function define(sql: string) {
  definitions.push(sql)
  database?.exec(sql)
}
/** Filters put questions together in many ways: those that were asked last stay prepared. */
const MOST_STATEMENTS = 2000
export function prepare(sql: string): Database.Statement {
  const known = statements.get(sql) ?? database!.prepare(sql)
  statements.delete(sql)
  statements.set(sql, known)
  if (statements.size > MOST_STATEMENTS) statements.delete(statements.keys().next().value!)
  return known
}

let busy = false
interface Written {
  /** Its table and id. */
  record: string
  /** Whose it is, when it is new. */
  newOf?: unknown
}
let written: Written[] = []
export const noteWriting = (record: string, newOf?: unknown) => void written.push({ record, newOf })
/** What the work that runs now has written so far. */
export const writings = (): readonly Written[] => written
/** For what a question leaves behind, as a search does: whoever asks it again wants to know what is true then. */
export function byTheWay<T>(work: () => T): T {
  const { length } = written
  const result = work()
  written.length = length
  return result
}
let waiting: (() => void)[] = []
/** All of it or nothing. Work inside such work belongs to it. */
export function together<T>(work: () => T): T {
  if (busy) return work()
  busy = true
  written = []
  let stored: (() => void)[] = []
  try {
    // Waits for its turn here: a statement that meets another process's writing would stay stuck, and all after it.
    database!.exec('BEGIN IMMEDIATE')
    const result = work()
    database!.exec('COMMIT')
    stored = waiting
    return result
  } catch (error) {
    // On a full disk SQLite has already taken everything back.
    if (database!.inTransaction) database!.exec('ROLLBACK')
    throw error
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
