export type Fields = Record<string, unknown>

/** "88.00" */
const AMOUNT = /^\d+\.\d+$/
const plain = (given: unknown) => {
  const value = typeof given === 'string' ? given.trim() : given
  if ((value ?? '') === '') return undefined
  return typeof value === 'number' || AMOUNT.test(value as string) ? String(Number(value)) : value
}
/**
 * What a person would read in it: fields make texts of numbers, and of nothing; backends write prices in full, and take away
 * spaces around a text.
 */
const contentOf = (form: object) => JSON.stringify(form, (_, value) => plain(value))
export const differs = (fields: string[], one: Fields, other: Fields) =>
  fields.some((field) => contentOf({ field: one[field] }) !== contentOf({ field: other[field] }))
export const isEmpty = (value: unknown) => ['{}', '{"value":[]}'].includes(contentOf({ value }))

const TAG = /<[^>]*?(?:\ssrc="([^"]*)"[^>]*)?>/g
/** "浙江省-杭州市", but not "2019-3-21". */
const MARKS = /[^\p{L}\p{N}]+(?!\d)|(?<!\d)[^\p{L}\p{N}]+/gu
const saidIn = (record: unknown) =>
  JSON.stringify({ record }, (name, given) => {
    const value = name === 'id' ? undefined : plain(given)
    if (Array.isArray(value) && typeof value[0] !== 'object') return value.map(String).sort()
    return typeof value === 'string' && !AMOUNT.test(value) ? value.replace(TAG, '$1').replace(MARKS, '') : value
  })
/**
 * Whether both say the same. What is stored may come back with other signs between its words, other markup, in another order
 * and with an id: backends see to that, and the pages that send it.
 */
export const saysSame = (one: unknown, other: unknown) => saidIn(one) === saidIn(other)
