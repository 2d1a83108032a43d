/** Response code, usually for empty lists and missing records. Most refusals have a different code. */
export const NO_DATA = 500
