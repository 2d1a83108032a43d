/** Response code for "there is nothing yet". Refusals use a different code. */
export const NO_DATA = 500
