export type Fields = Record<string, unknown>

export const copyOf = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))
export const pickFields = (record: Fields, fields: string[]): Fields =>
  Object.fromEntries(fields.filter((field) => field in record).map((field) => [field, record[field]]))
/** Replaces missing values with defaults. Backends send them as null or "null". */
export const withDefaults = (record: Fields, defaults: Fields): Fields => {
  const present = Object.entries(record).filter(([, value]) => (value ?? 'null') !== 'null')
  return { ...defaults, ...Object.fromEntries(present) }
}

const AMOUNT = /^\d+\.\d+$/
const normalized = (original: unknown) => {
  const value = typeof original === 'string' ? original.trim() : original
  if ((value ?? '') === '') return undefined
  return typeof value === 'number' || AMOUNT.test(value as string) ? String(Number(value)) : value
}
/** Serialises a form for comparison, so that 5 and "5.00" are equal. */
const serialized = (form: object) => JSON.stringify(form, (_, value) => normalized(value))
export const differs = (fields: string[], a: Fields, b: Fields) =>
  fields.some((field) => serialized({ field: a[field] }) !== serialized({ field: b[field] }))
export const isEmpty = (value: unknown) => ['{}', '{"value":[]}'].includes(serialized({ value }))

const TAG = /<[^>]*?(?:\ssrc="([^"]*)"[^>]*)?>/g
/** Punctuation that backends may change. Between digits it matters, as in "2019-3-21". */
const PUNCTUATION = /[^\p{L}\p{N}]+(?!\d)|(?<!\d)[^\p{L}\p{N}]+/gu
const comparableText = (record: unknown) =>
  JSON.stringify({ record }, (name, original) => {
    const value = name === 'id' ? undefined : normalized(original)
    if (Array.isArray(value) && typeof value[0] !== 'object') return value.map(String).sort()
    return typeof value === 'string' && !AMOUNT.test(value) ? value.replace(TAG, '$1').replace(PUNCTUATION, '') : value
  })
/**
 * Whether two records have the same content. Ignores differences that backends may cause, for example in punctuation.
 */
export const hasSameContent = (a: unknown, b: unknown) => comparableText(a) === comparableText(b)
