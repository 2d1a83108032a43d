/** Matches text that only contains characters of phone numbers. */
const PHONE_CHARACTERS = /^[\d\s+().\p{Pd}\p{Cf}]*$/u
/**
 * Extracts a mobile number from typed or pasted text with spaces, "-", "+86" or invisible characters. Other texts stay
 * unchanged.
 */
export function phoneIn(text: string): string {
  const plain = text.normalize('NFKC')
  if (!PHONE_CHARACTERS.test(plain)) return text
  const digits = plain.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
  return digits.startsWith('1') ? digits.slice(0, 11) : text
}
/** Trims a search text. If it is a phone number, also removes spaces, "-" and "+86". */
export function searchTermOf(text: string): string {
  const searchTerm = text.trim()
  return /^\d*$|\p{L}/u.test(searchTerm) ? searchTerm : phoneIn(searchTerm)
}
