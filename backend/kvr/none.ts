/** Code for "there is nothing yet". Refusals have another one. */
export const NONE = 500
