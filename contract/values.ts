/** Backends write ids as texts or as numbers; to the app they are texts. */
export type Id = string

/** A code that travels as number or as text; 1 and "1" mean the same. */
export type Code<Value extends number> = Value | `${Value}`

/** An amount in yuan; text where it was typed or came with a query. */
export type Yuan = number | string

/** Rows of one page, and how many there are in all. */
export interface Listed<Row> {
  list?: Row[] | null
  total?: number | null
}

/** A record of which any field may be missing or `null`. */
export type Maybe<Fields> = { [Field in keyof Fields]?: Fields[Field] | null }

export interface PageAsk {
  /** From 1. */
  pageNum: number
  pageSize: number
}
