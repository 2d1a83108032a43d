import { differs, isEmpty, hasSameContent, type Fields } from './content'

export interface Versions<Content> {
  /** As the user saw it before editing. */
  base: Content
  /** As the backend has it now. */
  latest: Content
  /** As the user has edited it. */
  form: Content
}
export interface Conflict {
  /** Fields that were changed both here and elsewhere. Empty if the record was deleted. */
  fields: string[]
  /** The record as it was changed elsewhere. `undefined` if it was deleted. */
  latest?: Fields
  /** For a conflict in a list of records: the list's field, and the record as the user saw it before editing. */
  list?: string
  row?: Fields
}
interface Options {
  /** The form as it was last sent. `latest` may contain it, although its response was lost. */
  sent?: Fields
  /** All fields in groups. The first field of a group determines the others, as a region does its codes. */
  groups: string[][]
  /** For each field with a list of records: the field that contains a record's name. */
  nameFields?: Record<string, string>
}

/**
 * Whether `latest` contains the same values as `record`. Backends rewrite texts slightly, and may leave out fields that
 * depend on the first one.
 */
const hasContentOf = (latest: Fields, [first, ...others]: string[], record: Fields) =>
  hasSameContent(record[first], latest[first]) &&
  others.every((field) => isEmpty(latest[field]) || hasSameContent(record[field], latest[field]))

/**
 * Merges the user's changes with changes from elsewhere. A conflict keeps the user's version in `merged` and the
 * original in `base`, so that the next merge finds it again.
 */
export function merge({ base, latest, form }: Versions<Fields>, { sent, groups, nameFields = {} }: Options) {
  const result = { merged: { ...form }, base: { ...latest }, conflicts: [] as Conflict[] }
  // If the first field is the same, the others can be merged one by one.
  const mergeGroups = groups.flatMap((group) =>
    differs([group[0]], latest, form) ? [group] : group.map((field) => [field]),
  )
  for (const group of mergeGroups) {
    const [field] = group
    if (nameFields[field]) {
      const rowsIn = (record: Fields = {}) => (record[field] ?? []) as Fields[]
      const versions = { base: rowsIn(base), latest: rowsIn(latest), form: rowsIn(form) }
      const rows = mergeRows(versions, rowsIn(sent), nameFields[field])
      result.merged[field] = rows.merged
      result.base[field] = rows.base
      result.conflicts.push(...rows.conflicts.map((conflict) => ({ ...conflict, list: field })))
      continue
    }
    const isChangedElsewhere = differs(group, latest, base)
    const isSentChange = isChangedElsewhere && Boolean(sent) && hasContentOf(latest, group, sent!)
    if (!differs(group, form, isSentChange ? sent! : base)) {
      for (const name of group) result.merged[name] = latest[name]
    } else if (isChangedElsewhere && !isSentChange && !isEmpty(latest[field]) && !hasContentOf(latest, group, form)) {
      result.conflicts.push({ fields: group.filter((name) => differs([name], latest, form)), latest })
      for (const name of group) result.base[name] = base[name]
    }
  }
  return result
}

/** Merges lists of records by their ids. New records have none yet, so they are found by their name. */
function mergeRows({ base, latest, form }: Versions<Fields[]>, sent: Fields[], nameField: string) {
  const result = { merged: [] as Fields[], base: [...latest], conflicts: [] as Conflict[] }
  const find = (rows: Fields[], { id }: Fields) => rows.find((row) => id && String(row.id) === String(id))
  const findByName = (rows: Fields[], row: Fields) =>
    rows.find((other) => hasSameContent(other[nameField], row[nameField]))
  // New records that the user has sent. The backend may have stored them although the response was lost.
  const newRows = sent.filter(({ id }) => !id)
  const storedNewRows = latest.filter((row) => !find(base, row) && !find(form, row) && findByName(newRows, row))
  for (const row of form) {
    // If the user has renamed a new record after sending it, its stored version is the one whose name isn't in the form.
    const storedRow = row.id
      ? undefined
      : (findByName(storedNewRows, row) ?? storedNewRows.find((other) => !findByName(form, other)))
    if (storedRow) storedNewRows.splice(storedNewRows.indexOf(storedRow), 1)
    const baseRow = storedRow ? findByName(newRows, storedRow) : find(base, row)
    const latestRow = storedRow ?? find(latest, row)
    if (latestRow) {
      const groups = Object.keys({ ...latestRow, ...row }).map((field) => [field])
      const { id } = latestRow
      const versions = { base: { ...(baseRow ?? latestRow), id }, latest: latestRow, form: { ...row, id } }
      const { merged, base: mergedBase, conflicts } = merge(versions, { groups, sent: find(sent, row) })
      result.merged.push(merged)
      result.base[latest.indexOf(latestRow)] = mergedBase
      result.conflicts.push(...conflicts.map((conflict) => ({ ...conflict, row: baseRow })))
    } else if (!baseRow) {
      // A new record, or one that was deleted elsewhere and that the user has decided to keep.
      result.merged.push({ ...row, id: undefined })
    } else if (differs(Object.keys(row), row, baseRow)) {
      result.merged.push(row)
      result.base.push(baseRow)
      result.conflicts.push({ fields: [], row: baseRow })
    }
  }
  // Added or changed elsewhere. A record that the user has deleted comes back if it was changed elsewhere.
  const isChangedElsewhere = (row: Fields) => differs(Object.keys(row), row, find(base, row) ?? {})
  result.merged.push(...latest.filter((row) => !find(result.merged, row) && isChangedElsewhere(row)))
  return result
}

const withoutTexts = (texts: string[], others: string[]) => {
  const rest = [...others]
  return texts.filter((text) => !rest.includes(text) || !rest.splice(rest.indexOf(text), 1))
}
/** Merges lists of strings, which may contain duplicates. */
export const mergeTexts = ({ base, latest, form }: Versions<string[]>) => [
  ...withoutTexts(form, withoutTexts(base, latest)),
  ...withoutTexts(withoutTexts(latest, base), withoutTexts(form, base)),
]
