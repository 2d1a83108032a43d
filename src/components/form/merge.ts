import { differs, isEmpty, hasSameContent, type Fields } from './content'

export interface Versions<Content> {
  /** The content before the user's changes. */
  base: Content
  /** The content that the backend has now. */
  latest: Content
  /** The content with the user's changes. */
  form: Content
}
export interface Conflict {
  /** Fields that were changed both by the user and elsewhere. Empty if the record was deleted. */
  fields: string[]
  /** The backend's record, or `undefined` if it was deleted. */
  latest?: Fields
  /** Only for conflicts in a field with records: that field, and in a list also the original record. */
  list?: string
  row?: Fields
}
interface Options {
  /** The form as it was last sent. The backend may have stored it although the response was lost. */
  sent?: Fields
  /** Groups of fields that change together, such as a region's name and code. The first field determines the others. */
  groups: string[][]
  /** Maps fields with a list of records to the name field of these records, such as `spouses` to `name`. */
  nameFields?: Record<string, string>
  /** Maps fields with a single record, such as partner criteria, to the groups of its fields. */
  recordGroups?: Record<string, string[][]>
}

/** Whether two records have the same content in a group of fields. Backends may leave out all but the first field. */
const hasContentOf = (latest: Fields, [first, ...others]: string[], record: Fields) =>
  hasSameContent(record[first], latest[first]) &&
  others.every((field) => isEmpty(latest[field]) || hasSameContent(record[field], latest[field]))

/**
 * Merges the user's changes with newer ones in the backend. Conflicts keep the user's version in `merged` and the
 * original in `base`, so that the next merge finds them again.
 */
export function merge(
  { base, latest, form }: Versions<Fields>,
  { sent, groups, nameFields = {}, recordGroups = {} }: Options,
) {
  const result = { merged: { ...form }, base: { ...latest }, conflicts: [] as Conflict[] }
  const mergeGroups = groups.flatMap((group) =>
    differs([group[0]], latest, form) ? [group] : group.map((field) => [field]),
  )
  for (const group of mergeGroups) {
    const [field] = group
    if (recordGroups[field]) {
      const recordIn = (content: Fields = {}) => (content[field] ?? {}) as Fields
      const versions = { base: recordIn(base), latest: recordIn(latest), form: recordIn(form) }
      const record = merge(versions, { sent: sent && recordIn(sent), groups: recordGroups[field] })
      result.merged[field] = record.merged
      result.base[field] = record.base
      result.conflicts.push(...record.conflicts.map((conflict) => ({ ...conflict, list: field })))
      continue
    }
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
  // The backend may have stored new records although the response was lost.
  const newRows = sent.filter(({ id }) => !id)
  const storedNewRows = latest.filter((row) => !find(base, row) && !find(form, row) && findByName(newRows, row))
  for (const row of form) {
    // A record without a match may have been renamed since it was sent.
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
  // Adds records that were added or changed elsewhere, even if the user has deleted them.
  const isChangedElsewhere = (row: Fields) => differs(Object.keys(row), row, find(base, row) ?? {})
  result.merged.push(...latest.filter((row) => !find(result.merged, row) && isChangedElsewhere(row)))
  return result
}

const withoutTexts = (texts: string[], others: string[]) => {
  const rest = [...others]
  return texts.filter((text) => {
    const index = rest.findIndex((other) => hasSameContent(other, text))
    return index < 0 || !rest.splice(index, 1)
  })
}
/** Merges lists of strings, which may contain duplicates. A change that was made in both versions counts once. */
export function mergeTexts({ base, latest, form }: Versions<string[]>) {
  const removedElsewhere = withoutTexts(withoutTexts(base, latest), withoutTexts(base, form))
  const addedElsewhere = withoutTexts(withoutTexts(latest, base), withoutTexts(form, base))
  return [...withoutTexts(form, removedElsewhere), ...addedElsewhere]
}
