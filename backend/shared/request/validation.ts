import type { Row, Table } from '../store'
import type { Data } from './body'
import { parseJson } from './parse-json'
import type { Person } from './people'
import { Refusal } from './refusal'

/** Returns the caller's record. Throws the same refusal for a missing record and another user's. */
export function requireOwn<T extends Row & { personId: string }>(table: Table<T>, id: unknown, me: Person): T {
  const row = table.get(String(id))
  if (row?.personId !== me.id) throw new Refusal('记录不存在或已删除')
  return row
}

/** Returns the trimmed text. Throws a refusal if it is too long, as users might not notice a shortened text. */
export function validText(value: unknown, maxLength: number): string {
  const text = String(value ?? '').trim()
  if ([...text].length > maxLength) throw new Refusal(`不能超过${maxLength}字`)
  return text
}

/** Returns the trimmed texts of a list. Throws a refusal if there are too many or one is too long. */
export function validTextList(value: unknown, maxCount: number, maxLength: number): string[] {
  const texts = Array.isArray(value) ? value.map((text) => validText(text, maxLength)) : []
  if (texts.length > maxCount) throw new Refusal(`最多选择${maxCount}个`)
  return texts
}

/** Returns several texts of a form, checked by `validText`: `validTexts(data, { title: 40, remark: 200 })`. */
export const validTexts = <Field extends string>(data: Data, maxLengths: Record<Field, number>) =>
  Object.fromEntries(
    Object.entries<number>(maxLengths).map(([field, maxLength]) => [field, validText(data[field], maxLength)]),
  ) as Record<Field, string>

/** Returns the nickname. Throws a refusal if it is longer than 5 characters, unless the user keeps the old one. */
export const validNickname = (value: unknown, { nickname }: Person) =>
  value === nickname ? nickname : validText(value, 5)

/** Returns `undefined` for an empty filter, which then matches all records. */
export const filterValue = (value: unknown) => (value ? String(value) : undefined)

/** Returns the ids in a list, which can also be sent as JSON text. Returns no ids if the list is invalid. */
export function idsFromJson(value: unknown): string[] {
  try {
    const list = typeof value === 'string' ? parseJson(value) : value
    return Array.isArray(list) ? list.map(String) : []
  } catch {
    return []
  }
}
