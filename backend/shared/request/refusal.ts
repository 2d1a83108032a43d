/** Thrown by a handler: the caller reads why, and pages more in the `map`. */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly code?: number | string,
    readonly map?: object,
    /** Of the whole answer. Nearly all callers read the code instead. */
    readonly status: 200 | 422 | 500 | 507 = 200,
  ) {
    super(text)
  }
}
