/** Price of a new ancestral hall, in yuan. */
export const HALL_PRICE = 1
export const MAX_SURNAME_LENGTH = 3
