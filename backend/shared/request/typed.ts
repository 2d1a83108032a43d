import { Refusal, type Data } from './area'
import { parse } from './parse'

/** A text from a form, counted as its fields count. One that is too long is refused: cut, it would lose its end unseen. */
export function typed(given: unknown, most: number): string {
  const text = String(given ?? '').trim()
  if ([...text].length > most) throw new Refusal(`不能超过${most}字`)
  return text
}

/** Some short words that someone has chosen or written. */
export function wordsOf(given: unknown, most: number, longest: number): string[] {
  const words = Array.isArray(given) ? given.map((word) => typed(word, longest)) : []
  if (words.length > most) throw new Refusal(`最多选择${most}个`)
  return words
}

/** The texts of a form, by how long each may be. */
export const textsOf = <Field extends string>(data: Data, longest: Record<Field, number>) =>
  Object.fromEntries(
    Object.entries<number>(longest).map(([field, most]) => [field, typed(data[field], most)]),
  ) as Record<Field, string>

/** What a list is narrowed to; an empty text narrows nothing. */
export const filter = (given: unknown) => (given ? String(given) : undefined)

/** A list of ids that came in an address, as JSON text. */
export function listIn(given: unknown): string[] {
  try {
    const list = typeof given === 'string' ? parse(given) : given
    return Array.isArray(list) ? list.map(String) : []
  } catch {
    return []
  }
}
