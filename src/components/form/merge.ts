import { differs, isEmpty, hasSameContent, type Fields } from './content'

export interface Versions<Content> {
  /** As the user has seen it. */
  base: Content
  /** As the backend has it now. */
  latest: Content
  /** As the user wants it. */
  form: Content
}
export interface Conflict {
  /** Fields that were changed both here and elsewhere. */
  fields: string[]
  /** The record with the other change; `undefined` if it was deleted. */
  latest?: Fields
  /** For a conflict in a list of records: the list's field, and the record as the user has seen it. */
  list?: string
  row?: Fields
}
interface Options {
  /** What the user has sent last. Its response may be missing, so `latest` may contain it. */
  sent?: Fields
  /**
   * All fields in groups. In each, the others depend on the first, as codes do on a region, and amounts on a switch.
   */
  groups: string[][]
  /** Fields that hold a list of records, each with the field that names a record. */
  lists?: Record<string, string>
}

/**
 * Whether a group of fields has the same content in `latest` as in `record`. Backends rewrite texts slightly, and may
 * leave out fields that follow from the group's first one.
 */
const contains = (latest: Fields, [first, ...others]: string[], record: Fields) =>
  hasSameContent(record[first], latest[first]) &&
  others.every((field) => isEmpty(latest[field]) || hasSameContent(record[field], latest[field]))

/**
 * Merges the user's changes with changes from elsewhere. If both have changed a group, it is a conflict: `merged` has
 * the user's version and `base` the original, so that the next merge finds the conflict again.
 */
export function merge({ base, latest, form }: Versions<Fields>, { sent, groups, lists = {} }: Options) {
  const result = { merged: { ...form }, base: { ...latest }, conflicts: [] as Conflict[] }
  // If the first field is the same, the others can be merged one by one.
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
  const namesake = (rows: Fields[], row: Fields) => rows.find((one) => hasSameContent(one[name], row[name]))
  // New records that the user has sent and the backend has stored, perhaps without a response.
  const added = sent.filter(({ id }) => !id)
  const stored = latest.filter((row) => !find(base, row) && !find(form, row) && namesake(added, row))
  for (const row of form) {
    // The stored version of a new record. If the user has renamed the record since then, it is the one that no other
    // row matches.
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
      // A new record, or one that was deleted elsewhere but that the user has decided to keep.
      result.merged.push({ ...row, id: undefined })
    } else if (differs(Object.keys(row), row, seen)) {
      result.merged.push(row)
      result.base.push(seen)
      result.conflicts.push({ fields: [], row: seen })
    }
  }
  // Added or changed elsewhere. A record that was deleted here but changed elsewhere comes back.
  const isNews = (row: Fields) => differs(Object.keys(row), row, find(base, row) ?? {})
  result.merged.push(...latest.filter((row) => !find(result.merged, row) && isNews(row)))
  return result
}

const without = (texts: string[], others: string[]) => {
  const rest = [...others]
  return texts.filter((text) => !rest.includes(text) || !rest.splice(rest.indexOf(text), 1))
}
/** Merges lists of strings, which may contain duplicates. */
export const mergeTexts = ({ base, latest, form }: Versions<string[]>) => [
  ...without(form, without(base, latest)),
  ...without(without(latest, base), without(form, base)),
]
