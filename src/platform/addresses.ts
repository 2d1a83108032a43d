import { parse } from './network'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- a page knows what it is opened with
export type Query = Record<string, any>
/** Each page's query by its path. A page declares it as its type `Query`; the type check puts them here. */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- a page without one takes none
export interface Pages {}
type PagePath = keyof Pages & string
/** Numbers arrive as texts, and what is missing doesn't travel. */
type Sent<Value> = Value extends `${infer Code extends number}`
  ? Value | Code
  : Value extends string
    ? Value | (string extends Value ? number | boolean : never)
    : Value
type SentTo<Path extends PagePath> = {
  [Field in keyof Pages[Path]]:
    Sent<Pages[Path][Field]> | (undefined extends Pages[Path][Field] ? null | undefined : never)
}
type NamesIn<Text> = Text extends `${infer Name}=${infer More}`
  ? Name | (More extends `${string}&${infer Rest}` ? NamesIn<Rest> : never)
  : never
/** A path, perhaps with a query that its page reads. An address that is put together can't be checked. */
export type Address<Url extends string> =
  NonNullable<unknown> extends Record<Url, 1>
    ? Url
    : Url extends `${infer Path extends PagePath}?${infer Text}`
      ? NamesIn<Text> extends keyof Pages[Path]
        ? Url
        : PagePath
      : PagePath
/** What a page at this address is opened with. */
export type Opening<Url extends string> = Url extends PagePath
  ? Partial<SentTo<Url>> extends SentTo<Url>
    ? [query?: SentTo<Url>]
    : [query: SentTo<Url>]
  : [query?: Query]

export function addressOf(path: string, text: string, query: Query) {
  const plainPairs = Object.entries(query).filter(
    ([, value]) => value !== undefined && value !== null && typeof value !== 'object',
  )
  const pairs = [...new URLSearchParams(text), ...plainPairs.map(([key, value]) => [key, written(String(value))])]
  return path + (pairs.length ? '?' + new URLSearchParams(pairs) : '')
}

/** In an address, such as that of a link, records stand as JSON. */
const read = (value: string) => (/^[[{"]/.test(value) ? parse(value) : value)
export const queryIn = (text: string): Query =>
  Object.fromEntries([...new URLSearchParams(text)].map(([key, value]) => [key, read(value)]))
/** A text that looks like a record, such as somebody's name, stays a text on the way through an address. */
const written = (value: string) => (read(value) === value ? value : JSON.stringify(value))

/** What a page receives: texts, as an address would give them, and copies of records. */
export function plain(query: Query): Query {
  const pairs = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  return Object.fromEntries(
    pairs.map(([key, value]) => [key, typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : String(value)]),
  )
}
