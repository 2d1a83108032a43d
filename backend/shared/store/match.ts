/** A condition for a field. Values are always bound, never part of the SQL. */
export class Test {
  constructor(
    readonly sql: (column: string) => string,
    readonly values: unknown[],
  ) {}
}
const all = (values: unknown[]) => JSON.stringify(values)
export const oneOf = (values: unknown[]) =>
  new Test((column) => `${column} IN (SELECT value FROM json_each(?))`, [all(values)])
/** Matches values from `from` to `to`, including both. */
export const between = <T extends number | string>(from: T, to: T) =>
  new Test((column) => `${column} BETWEEN ? AND ?`, [from, to])
/** Matches lists that contain one of these values, or an object with one of them as its `id`. */
export const holding = (values: unknown[]) => {
  const value = "CASE own.type WHEN 'object' THEN json_extract(own.value, '$.id') ELSE own.value END"
  const sql = (column: string) =>
    `EXISTS (SELECT 1 FROM json_each(${column}) own WHERE ${value} IN (SELECT value FROM json_each(?)))`
  return new Test(sql, [all(values)])
}
export const not = ({ sql, values }: Test) => new Test((column) => `NOT (${sql(column)})`, values)
export const both = (one: Test, other: Test) =>
  new Test((column) => `${one.sql(column)} AND ${other.sql(column)}`, [...one.values, ...other.values])
/** Joins conditions with OR, nested in halves, as SQLite limits the depth of an expression. */
const anyOf = (tests: string[]): string => {
  const half = tests.length >> 1
  return half ? `(${anyOf(tests.slice(0, half))} OR ${anyOf(tests.slice(half))})` : tests[0]
}
export const either = (...tests: Test[]) =>
  new Test(
    (column) => anyOf(tests.map(({ sql }) => `(${sql(column)})`)),
    tests.flatMap(({ values }) => values),
  )
