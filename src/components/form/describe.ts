import { textIn } from '@/common/formats'
import { textOf } from '../pick/options'
import type { Fields } from './content'
import type { Conflict } from './merge'
import { fieldsOf, type FormRow } from './rows'

/**
 * Returns the label of a field with its value. Pictures, and choices whose list couldn't be loaded, only have the
 * label.
 */
async function wordsOf({ field, label, kind = 'text', options }: FormRow<Fields>, record: Fields): Promise<string> {
  const offered = typeof options === 'function' ? await options().catch(() => []) : options
  const isShown = !['pictures', 'identity'].includes(kind) && offered?.length !== 0
  const texts = [record[field]]
    .flat()
    .filter((value) => typeof value === 'string' || typeof value === 'number')
    .map((value) => (kind === 'html' ? textIn(String(value)) : textOf(offered ?? [], value)))
  return `${label} ${isShown ? texts.join('、') : ''}`.trim()
}
/** Returns a text for the user about what was changed elsewhere. */
export async function describe({ fields, latest, list, row }: Conflict, known: FormRow<Fields>[]) {
  const rows = list ? known.find(({ field }) => field === list)!.itemRows! : known
  const name = row ? String(row[rows[0].field]) : ''
  if (!latest) return `${name} 已删除`
  const changed = rows.filter((one) => fieldsOf(one).some((field) => fields.includes(field)))
  return [name, ...(await Promise.all(changed.map((one) => wordsOf(one, latest))))].filter(Boolean).join('\n')
}
