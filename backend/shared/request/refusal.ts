/** An error with a message for the user. `map` contains further data for the page. */
export class Refusal extends Error {
  constructor(
    text: string,
    readonly code?: number | string,
    readonly map?: object,
    /** The HTTP status. It is usually 200, as pages read `code`. */
    readonly status: 200 | 422 | 500 | 507 = 200,
  ) {
    super(text)
  }
}
