import { Refusal } from './area'

/** A text from a form, counted as its fields count. One that is too long is refused: cut, it would lose its end unseen. */
export function typed(given: unknown, most: number): string {
  const text = String(given ?? '').trim()
  if ([...text].length > most) throw new Refusal(`不能超过${most}字`)
  return text
}
