/** Response code for empty lists and missing records. Most other refusals have a different code. */
export const NO_DATA = 500
