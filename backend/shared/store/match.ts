/** A condition for a field. Values are always bound, never part of the SQL. */
export class Condition {
  constructor(
    readonly sql: (column: string) => string,
    readonly values: unknown[],
  ) {}
}
const all = (values: unknown[]) => JSON.stringify(values)
export const oneOf = (values: unknown[]) =>
  new Condition((column) => `${column} IN (SELECT value FROM json_each(?))`, [all(values)])
/** Matches values from `from` to `to`, including both. */
export const between = <T extends number | string>(from: T, to: T) =>
  new Condition((column) => `${column} BETWEEN ? AND ?`, [from, to])
/** Matches lists that contain one of these values, or an object with one of them as its `id`. */
export const containing = (values: unknown[]) => {
  const value = "CASE own.type WHEN 'object' THEN json_extract(own.value, '$.id') ELSE own.value END"
  const sql = (column: string) =>
    `EXISTS (SELECT 1 FROM json_each(${column}) own WHERE ${value} IN (SELECT value FROM json_each(?)))`
  return new Condition(sql, [all(values)])
}
export const not = ({ sql, values }: Condition) => new Condition((column) => `NOT (${sql(column)})`, values)
export const allOf = (one: Condition, other: Condition) =>
  new Condition((column) => `${one.sql(column)} AND ${other.sql(column)}`, [...one.values, ...other.values])
/** Joins conditions with OR, nested in halves, as SQLite limits the depth of an expression. */
const joinWithOr = (tests: string[]): string => {
  const half = tests.length >> 1
  return half ? `(${joinWithOr(tests.slice(0, half))} OR ${joinWithOr(tests.slice(half))})` : tests[0]
}
export const anyOf = (...tests: Condition[]) =>
  new Condition(
    (column) => joinWithOr(tests.map(({ sql }) => `(${sql(column)})`)),
    tests.flatMap(({ values }) => values),
  )
