import { differs, isEmpty, saysSame, type Fields } from './content'

export interface Versions<Content> {
  /** As the user has seen it. */
  base: Content
  /** As the backend has it now. */
  latest: Content
  /** As the user wants it. */
  form: Content
}
export interface Conflict {
  /** Fields that both have changed. */
  fields: string[]
  /** The record with the other change; `undefined` if it was deleted. */
  latest?: Fields
  /** In a list of records: its field, and the record as the user has seen it. */
  list?: string
  row?: Fields
}
interface Options {
  /** What the user has sent last. Its response may be missing, so `latest` may contain it. */
  sent?: Fields
  /** All fields. In a group the others depend on the first, as codes do on a region, and amounts on a switch. */
  groups: string[][]
  /** Fields that hold a list of records, each with the field that names a record. */
  lists?: Record<string, string>
}

/** Whether `latest` has the same words. Backends rewrite texts slightly, and leave out what the first field tells. */
const contains = (latest: Fields, [first, ...others]: string[], record: Fields) =>
  saysSame(record[first], latest[first]) &&
  others.every((field) => isEmpty(latest[field]) || saysSame(record[field], latest[field]))

/**
 * Merges the user's changes with those that others have made since. A group that both have changed is a conflict: it stays
 * as the user wants it, and `base` keeps what they have seen, so that the next merge finds the conflict again.
 */
export function merge({ base, latest, form }: Versions<Fields>, { sent, groups, lists = {} }: Options) {
  const result = { merged: { ...form }, base: { ...latest }, conflicts: [] as Conflict[] }
  // Where the first field agrees, the others don't depend on each other.
  const parts = groups.flatMap((group) => (differs([group[0]], latest, form) ? [group] : group.map((field) => [field])))
  for (const group of parts) {
    const [field] = group
    if (lists[field]) {
      const rowsIn = (record: Fields = {}) => (record[field] ?? []) as Fields[]
      const rows = mergeRows(
        { base: rowsIn(base), latest: rowsIn(latest), form: rowsIn(form) },
        rowsIn(sent),
        lists[field],
      )
      result.merged[field] = rows.merged
      result.base[field] = rows.base
      result.conflicts.push(...rows.conflicts.map((conflict) => ({ ...conflict, list: field })))
      continue
    }
    const isChanged = differs(group, latest, base)
    const isOwn = isChanged && Boolean(sent) && contains(latest, group, sent!)
    if (!differs(group, form, isOwn ? sent! : base)) {
      for (const one of group) result.merged[one] = latest[one]
    } else if (isChanged && !isOwn && !isEmpty(latest[field]) && !contains(latest, group, form)) {
      result.conflicts.push({ fields: group.filter((one) => differs([one], latest, form)), latest })
      for (const one of group) result.base[one] = base[one]
    }
  }
  return result
}

/** Merges lists of records by their ids. `name` is the field that tells new records apart. */
function mergeRows({ base, latest, form }: Versions<Fields[]>, sent: Fields[], name: string) {
  const result = { merged: [] as Fields[], base: [...latest], conflicts: [] as Conflict[] }
  const find = (rows: Fields[], { id }: Fields) => rows.find((row) => id && String(row.id) === String(id))
  const namesake = (rows: Fields[], row: Fields) => rows.find((one) => saysSame(one[name], row[name]))
  // New records of the user that are stored already, maybe without a response.
  const added = sent.filter(({ id }) => !id)
  const stored = latest.filter((row) => !find(base, row) && !find(form, row) && namesake(added, row))
  for (const row of form) {
    // One that was renamed since takes what no other one does.
    const own = row.id ? undefined : (namesake(stored, row) ?? stored.find((one) => !namesake(form, one)))
    if (own) stored.splice(stored.indexOf(own), 1)
    const [seen, now] = own ? [namesake(added, own), own] : [find(base, row), find(latest, row)]
    if (now) {
      const groups = Object.keys({ ...now, ...row }).map((field) => [field])
      const versions = { base: { ...(seen ?? now), id: now.id }, latest: now, form: { ...row, id: now.id } }
      const merged = merge(versions, { groups, sent: find(sent, row) })
      result.merged.push(merged.merged)
      result.base[latest.indexOf(now)] = merged.base
      result.conflicts.push(...merged.conflicts.map((conflict) => ({ ...conflict, row: seen })))
    } else if (!seen) {
      // New, or deleted elsewhere while the user wants to keep it.
      result.merged.push({ ...row, id: undefined })
    } else if (differs(Object.keys(row), row, seen)) {
      result.merged.push(row)
      result.base.push(seen)
      result.conflicts.push({ fields: [], row: seen })
    }
  }
  // Added or changed elsewhere. What was deleted here and changed there comes back.
  const isNews = (row: Fields) => differs(Object.keys(row), row, find(base, row) ?? {})
  result.merged.push(...latest.filter((row) => !find(result.merged, row) && isNews(row)))
  return result
}

const without = (texts: string[], others: string[]) => {
  const rest = [...others]
  return texts.filter((text) => !rest.includes(text) || !rest.splice(rest.indexOf(text), 1))
}
/** Merges lists of texts, in which one may stand twice. */
export const mergeTexts = ({ base, latest, form }: Versions<string[]>) => [
  ...without(form, without(base, latest)),
  ...without(without(latest, base), without(form, base)),
]
