import { table, tables, transaction, withTemporaryDatabase, type Row } from '.'

const seeds: (() => void)[] = []

/** Adds a function that fills the database with initial data. */
export const seed = (fill: () => void) => void seeds.push(fill)

interface SeededRecord {
  table: string
  id: string
  text: string
}
interface SeedRun extends Row {
  version: string
  rows: SeededRecord[]
}
const seedRuns = table<SeedRun>('sowings')
const LAST = 'last'
/** Older databases have this table instead of `sowings`. Its records show when the backend was first started. */
const filled = table<Row>('seeds')
const MINUTE = 60_000

const ID = /\d{19}/g
/** Matches times in JSON, which are numbers with 13 digits. */
const TIME = /(?<=[:,[])\d{13}(?=[,}\]])/g
const HASH = /"\w+Hash":"[^"]*"/g
/** Matches empty fields in JSON, which records of earlier versions may lack. */
const EMPTY = /"\w+":null,?/g

/**
 * Adds the initial data, or updates it if `version` has changed. Records that users have changed or deleted stay as
 * they are.
 */
export function updateSeeds(version: string) {
  const last = seedRuns.get(LAST)
  if (last?.version === version) return
  const now = Date.now()
  const begun = last?.createdAt ?? filled.first({})?.createdAt ?? now
  const before = last?.rows ?? allRows().filter(({ text }) => JSON.parse(text).createdAt < begun + MINUTE)
  const key = ({ table, id }: SeededRecord) => `${table} ${id}`
  const old = new Map(before.map((row) => [key(row), row.text]))
  const rows = withKnownIds(seededRows(), before).map((row) => ({
    ...row,
    // Move the times back to the first start, so that seeded records stay older than those of users.
    text: withKnownTimes(
      row.text.replace(TIME, (time) => String(Number(time) - now + begun)),
      old.get(key(row)),
    ),
  }))
  const current = ({ table, id }: SeededRecord) => {
    const record = tables.get(table)?.get(id)
    return record && JSON.stringify(record)
  }
  transaction(() => {
    const kept = new Set(rows.map(key))
    const gone = new Set(before.filter((row) => row.table === 'people' && !current(row)).map(({ id }) => id))
    for (const row of before) {
      if (!kept.has(key(row)) && current(row) === row.text) tables.get(row.table)!.remove({ id: row.id })
    }
    for (const row of rows) {
      const known = current(row)
      if (known === row.text || known !== old.get(key(row))) continue
      const record = JSON.parse(row.text)
      // Deleted users get no new records.
      if (gone.has(record.personId)) continue
      tables.get(row.table)!.remove({ id: row.id })
      tables.get(row.table)!.add(record)
    }
    seedRuns.remove({ id: LAST })
    seedRuns.add({ id: LAST, createdAt: begun, version, rows })
  })
}

/** Keeps old times if the new ones differ by less than a minute, so that records stay in the same order. */
function withKnownTimes(text: string, oldText = ''): string {
  const oldTimes = (oldText.match(TIME) ?? []).map(Number)
  return text.replace(TIME, (time) => {
    const distance = (oldTime: number) => Math.abs(oldTime - Number(time))
    const [nearest] = oldTimes.toSorted((one, other) => distance(one) - distance(other))
    return distance(nearest) < MINUTE ? String(nearest) : time
  })
}

const seededRows = (): SeededRecord[] =>
  withTemporaryDatabase(() => {
    for (const fill of seeds) fill()
    return allRows()
  })
const allRows = (): SeededRecord[] =>
  [...tables].flatMap(([name, table]) =>
    table.find().map((record) => ({ table: name, id: record.id, text: JSON.stringify(record) })),
  )

/** Returns the ids of records by signature. A signature stays the same when a record gets another id. */
function idsBySignature(rows: SeededRecord[], known: (id: string) => string | undefined): Map<string, string> {
  const found = new Map<string, string>()
  const named = (text: string) => text.replace(ID, (id) => known(id) ?? '')
  const times = new Map<string, number>()
  // Before the owner is known, a record could get the id of another user's.
  const owned = rows.filter(({ text }) => named(JSON.parse(text).personId ?? 'nobody'))
  for (const { table, id, text } of owned) {
    const all = table + named(text.replace(HASH, '').replace(TIME, '').replace(EMPTY, ''))
    times.set(all, (times.get(all) ?? 0) + 1)
    found.set(`${all} ${times.get(all)}`, id)
  }
  for (const { table, id, text } of owned) {
    const record = JSON.parse(text)
    for (const [field, value] of Object.entries(record)) {
      if (field === 'id' || typeof value !== 'string' || !named(value)) continue
      const sign = `${table} ${named(record.personId ?? '')} ${field} ${named(value)}`
      found.set(sign, found.has(sign) ? '' : id)
    }
  }
  return found
}

/** Gives the rows the ids that the same records have in `before`. */
function withKnownIds(rows: SeededRecord[], before: SeededRecord[]): SeededRecord[] {
  const ids = new Map<string, string>()
  const taken = new Set<string>()
  for (let found = -1; found < ids.size;) {
    found = ids.size
    const old = idsBySignature(before, (id) => (taken.has(id) ? id : undefined))
    for (const [sign, id] of idsBySignature(rows, (id) => ids.get(id))) {
      const was = old.get(sign)
      if (!id || !was || ids.has(id) || taken.has(was)) continue
      ids.set(id, was)
      taken.add(was)
    }
  }
  const known = (text: string) => text.replace(ID, (id) => ids.get(id) ?? id)
  return rows.map(({ table, id, text }) => ({ table, id: known(id), text: known(text) }))
}
