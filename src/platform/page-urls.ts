import { parseJson } from './json'

// eslint-disable-next-line @typescript-eslint/no-explicit-any -- each page declares the type of its own query
export type Query = Record<string, any>
/** The query of each page, by path. The type check derives it from the page's code (build/component-types.cjs). */
// eslint-disable-next-line @typescript-eslint/no-empty-object-type -- filled by the type check
export interface Pages {}
type PagePath = keyof Pages & string
/** The type that callers may pass for a field of a query, for example a number for a string. */
type Accepted<Value> = Value extends `${infer Code extends number}`
  ? Value | Code
  : Value extends string
    ? Value | (string extends Value ? number | boolean : never)
    : Value
type AcceptedQuery<Path extends PagePath> = {
  [Field in keyof Pages[Path]]:
    Accepted<Pages[Path][Field]> | (undefined extends Pages[Path][Field] ? null | undefined : never)
}
type NamesIn<Text> = Text extends `${infer Name}=${infer More}`
  ? Name | (More extends `${string}&${infer Rest}` ? NamesIn<Rest> : never)
  : never
/**
 * A page's path, optionally with a query of fields that the page reads. URLs that are only known at runtime aren't
 * checked.
 */
export type PageUrl<Url extends string> =
  NonNullable<unknown> extends Record<Url, 1>
    ? Url
    : Url extends `${infer Path extends PagePath}?${infer Text}`
      ? NamesIn<Text> extends keyof Pages[Path]
        ? Url
        : PagePath
      : PagePath
/** The `query` argument for this URL. It is required if the page needs any of its fields. */
export type QueryArgument<Url extends string> = Url extends PagePath
  ? Partial<AcceptedQuery<Url>> extends AcceptedQuery<Url>
    ? [query?: AcceptedQuery<Url>]
    : [query: AcceptedQuery<Url>]
  : [query?: Query]

export function urlOf(path: string, text: string, query: Query) {
  const valuePairs = Object.entries(query).filter(
    ([, value]) => value !== undefined && value !== null && typeof value !== 'object',
  )
  const pairs = [
    ...new URLSearchParams(text),
    ...valuePairs.map(([key, value]) => [key, serializeValue(String(value))]),
  ]
  return path + (pairs.length ? '?' + new URLSearchParams(pairs) : '')
}

/** URLs can contain objects, arrays and quoted strings as JSON. */
const parseValue = (value: string) => (/^[[{"]/.test(value) ? parseJson(value) : value)
export const parseQuery = (text: string): Query =>
  Object.fromEntries([...new URLSearchParams(text)].map(([key, value]) => [key, parseValue(value)]))
/** Quotes a string that looks like JSON, so that `parseValue` returns it unchanged. */
const serializeValue = (value: string) => (parseValue(value) === value ? value : JSON.stringify(value))

/** Returns the query as the page receives it, for example with numbers as strings. */
export function normalizedQuery(query: Query): Query {
  const pairs = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  return Object.fromEntries(
    pairs.map(([key, value]) => [key, typeof value === 'object' ? JSON.parse(JSON.stringify(value)) : String(value)]),
  )
}
