export type Fields = Record<string, unknown>

/** An amount, such as "88.00". */
const AMOUNT = /^\d+\.\d+$/
const plain = (given: unknown) => {
  const value = typeof given === 'string' ? given.trim() : given
  if ((value ?? '') === '') return undefined
  return typeof value === 'number' || AMOUNT.test(value as string) ? String(Number(value)) : value
}
/**
 * Returns a form's content as a string that can be compared. Fields turn numbers and missing values into strings;
 * backends format prices and remove spaces.
 */
const contentOf = (form: object) => JSON.stringify(form, (_, value) => plain(value))
export const differs = (fields: string[], one: Fields, other: Fields) =>
  fields.some((field) => contentOf({ field: one[field] }) !== contentOf({ field: other[field] }))
export const isEmpty = (value: unknown) => ['{}', '{"value":[]}'].includes(contentOf({ value }))

const TAG = /<[^>]*?(?:\ssrc="([^"]*)"[^>]*)?>/g
/** Punctuation that backends may change, as in "浙江省-杭州市". Between digits it has a meaning, as in "2019-3-21". */
const MARKS = /[^\p{L}\p{N}]+(?!\d)|(?<!\d)[^\p{L}\p{N}]+/gu
const saidIn = (record: unknown) =>
  JSON.stringify({ record }, (name, given) => {
    const value = name === 'id' ? undefined : plain(given)
    if (Array.isArray(value) && typeof value[0] !== 'object') return value.map(String).sort()
    return typeof value === 'string' && !AMOUNT.test(value) ? value.replace(TAG, '$1').replace(MARKS, '') : value
  })
/** Whether two records have the same content. Backends and pages may change punctuation, HTML, the order and ids. */
export const saysSame = (one: unknown, other: unknown) => saidIn(one) === saidIn(other)
