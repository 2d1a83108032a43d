/*
 * Describes a conflict between two versions of a form as text for the user. `describeConflict`
 * picks the rows whose fields are affected, and `describeField` turns each into a label with its
 * latest value.
 */
import { textIn } from '@/common/formats'
import { textOf } from '../pick/options'
import type { Fields } from './content'
import type { Conflict } from './merge'
import { fieldsOf, type FormRow } from './rows'

/** Returns a field's label and value, such as "姓名 林小满", or only the label, for example for pictures. */
async function describeField(
  { field, label, kind = 'text', options }: FormRow<Fields>,
  record: Fields,
): Promise<string> {
  // If the options can't be loaded, the empty list leads to the label alone, rather than a raw
  // code. Rows without options show their value.
  const loadedOptions = typeof options === 'function' ? await options().catch(() => []) : options
  const isShown = !['pictures', 'identity'].includes(kind) && loadedOptions?.length !== 0
  const texts = [record[field]]
    .flat()
    .filter((value) => typeof value === 'string' || typeof value === 'number')
    .map((value) => (kind === 'html' ? textIn(String(value)) : textOf(loadedOptions ?? [], value)))
  return `${label} ${isShown ? texts.join('、') : ''}`.trim()
}
export async function describeConflict({ fields, latest, list, row }: Conflict, formRows: FormRow<Fields>[]) {
  // A conflict within a list concerns the fields of its items, and the item's first field serves
  // as its name.
  const rows = list ? formRows.find(({ field }) => field === list)!.itemRows! : formRows
  const name = row ? String(row[rows[0].field]) : ''
  if (!latest) return `${name} 已删除`
  const changedRows = rows.filter((row) => fieldsOf(row).some((field) => fields.includes(field)))
  const texts = await Promise.all(changedRows.map((row) => describeField(row, latest)))
  return [name, ...texts].filter(Boolean).join('\n')
}
