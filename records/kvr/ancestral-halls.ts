/** What a new ancestral hall costs, in yuan. */
export const HALL_PRICE = 1
/** Surnames have up to so many characters. */
export const LONGEST_SURNAME = 3
