/** Response code for "there is nothing yet". Refusals use a different code. */
export const NONE = 500
