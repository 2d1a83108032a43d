/** Price of a new ancestral hall, in yuan. */
export const HALL_PRICE = 1
/** Maximum length of a surname, in characters. */
export const MAX_SURNAME_LENGTH = 3
