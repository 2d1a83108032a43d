const ID_NUMBER = /^\d{6}(19|20)\d{2}(0[1-9]|1[0-2])(0[1-9]|[12]\d|3[01])\d{3}[\dX]$/i
const WEIGHTS = [7, 9, 10, 5, 8, 4, 2, 1, 6, 3, 7, 9, 10, 5, 8, 4, 2]

/** Returns the last character of an identity card number, which is calculated from the others. */
export const checkDigit = (digits: string) =>
  '10X98765432'[WEIGHTS.reduce((sum, weight, place) => sum + weight * Number(digits[place]), 0) % 11]

/** Whether this can be the number of an identity card. */
export const isIdNumber = (text: string) => ID_NUMBER.test(text) && text[17].toUpperCase() === checkDigit(text)
