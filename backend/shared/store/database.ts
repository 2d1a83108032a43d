import Database from 'libsql'

let database: Database.Database | undefined
const definitions: string[] = []
const indexings: (() => void)[] = []
const conversions: (() => void)[] = []
const statements = new Map<string, Database.Statement>()

/**
 * Opens the SQLite database, or a temporary one for `:memory:`. If `version` has changed, rebuilds the search indexes,
 * updates the initial data with `update`, and then converts old records.
 */
export function openStore(file: string, version = 0, update = () => {}) {
  statements.clear()
  database = new Database(file)
  // Make stored changes survive a power failure.
  database.exec('PRAGMA journal_mode = WAL; PRAGMA synchronous = FULL;')
  // Wait up to 5 seconds for a lock, as a second backend can use the same file.
  database.exec('PRAGMA busy_timeout = 5000')
  for (const sql of definitions) database.exec(sql)
  const built = prepare('PRAGMA user_version').get() as { user_version: number }
  if (built.user_version === version) return
  transaction(() => {
    for (const index of indexings) index()
  })
  update()
  transaction(() => {
    for (const convert of conversions) convert()
    database!.exec(`PRAGMA user_version = ${version}`)
  })
}
export function closeStore() {
  database?.close()
  database = undefined
}
export function withTemporaryDatabase<T>(work: () => T): T {
  const own = database
  openStore(':memory:')
  try {
    return transaction(work)
  } finally {
    closeStore()
    database = own
    statements.clear()
  }
}
/** Adds a function that rebuilds a search index. It runs at the start if the program has changed. */
export const onReindex = (write: () => void) => void indexings.push(write)
/**
 * Adds a function that converts records of earlier versions. As it runs at the start whenever the program has changed,
 * it has to skip records that are already converted, such as the initial data.
 */
export const convertRecords = (convert: () => void) => void conversions.push(convert)
export function define(sql: string) {
  definitions.push(sql)
  database?.exec(sql)
}
/** Maximum number of prepared statements to keep. The least recently used are dropped. */
const MAX_STATEMENTS = 2000
export function prepare(sql: string): Database.Statement {
  const known = statements.get(sql) ?? database!.prepare(sql)
  statements.delete(sql)
  statements.set(sql, known)
  if (statements.size > MAX_STATEMENTS) statements.delete(statements.keys().next().value!)
  return known
}

let isRunning = false
interface WrittenRecord {
  /** Table and id, separated by a space. */
  record: string
  /** The owner, if the record is new. */
  newOf?: unknown
}
let written: WrittenRecord[] = []
export const recordWrite = (record: string, newOf?: unknown) => void written.push({ record, newOf })
export const writtenRecords = (): readonly WrittenRecord[] => written
/** Runs writes that don't count as changes by the user, such as those of a search history. */
export function asSideEffect<T>(work: () => T): T {
  const { length } = written
  const result = work()
  written.length = length
  return result
}
let afterCommitWork: (() => void)[] = []
/** Runs work in a transaction. Nested calls belong to the outer transaction. */
export function transaction<T>(work: () => T): T {
  if (isRunning) return work()
  isRunning = true
  written = []
  let stored: (() => void)[] = []
  try {
    // Lock the database at once. Trying to lock it later could fail.
    database!.exec('BEGIN IMMEDIATE')
    const result = work()
    database!.exec('COMMIT')
    stored = afterCommitWork
    return result
  } catch (error) {
    // On a full disk, SQLite has already rolled back.
    if (database!.inTransaction) database!.exec('ROLLBACK')
    throw error
  } finally {
    isRunning = false
    afterCommitWork = []
    for (const callback of stored) {
      try {
        callback()
      } catch (error) {
        // The changes are already stored, so their request has succeeded.
        console.error(error)
      }
    }
  }
}
/**
 * Calls `callback` once the transaction is stored, and not at all if it fails. Errors of `callback` are only logged.
 * Outside a transaction, calls it immediately. To write several records, it needs its own transaction, as each write
 * would wait for the disk.
 */
export function afterCommit(callback: () => void) {
  if (isRunning) afterCommitWork.push(callback)
  else callback()
}
