/** Backends send ids as strings or numbers. The app converts them to strings, except for the number 0. */
export type Id = string

/** A code sent as a number or a string: 1 and "1" mean the same. */
export type Code<Value extends number> = Value | `${Value}`

/** An amount in yuan, as a number or as a string such as "59.00". */
export type Yuan = number | string

/** A page of a list, and the total number of rows. */
export interface Listed<Row> {
  list?: Row[] | null
  total?: number | null
}

/** Makes all fields optional and nullable. */
export type Maybe<Fields> = { [Field in keyof Fields]?: Fields[Field] | null }

export interface PageAsk {
  /** From 1. */
  pageNum: number
  pageSize: number
}
