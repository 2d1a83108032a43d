import { Refusal, type Data } from './area'
import { parseJson } from './parse-json'

/** Trims a text from a form and refuses it if it is too long. Cutting it off could go unnoticed. */
export function validText(given: unknown, most: number): string {
  const text = String(given ?? '').trim()
  if ([...text].length > most) throw new Refusal(`不能超过${most}字`)
  return text
}

/**
 * Returns a list of texts from a form. Refuses more than `most` texts, and texts with more than `longest` characters.
 */
export function validTextList(given: unknown, most: number, longest: number): string[] {
  const words = Array.isArray(given) ? given.map((word) => validText(word, longest)) : []
  if (words.length > most) throw new Refusal(`最多选择${most}个`)
  return words
}

/** Returns the fields in `longest` as texts. Refuses texts that exceed the maximum length of their field. */
export const validTexts = <Field extends string>(data: Data, longest: Record<Field, number>) =>
  Object.fromEntries(
    Object.entries<number>(longest).map(([field, most]) => [field, validText(data[field], most)]),
  ) as Record<Field, string>

/** Returns the value of a filter, or `undefined` if it is empty or missing. */
export const filterValue = (given: unknown) => (given ? String(given) : undefined)

/** A list of ids that was sent as JSON in a query. */
export function idsFromJson(given: unknown): string[] {
  try {
    const list = typeof given === 'string' ? parseJson(given) : given
    return Array.isArray(list) ? list.map(String) : []
  } catch {
    return []
  }
}
