/** With these signs numbers are written. An account at a bank or an address of mail may hold a number, and is none. */
const WRITTEN = /^[\d\s+().\p{Pd}\p{Cf}]*$/u
/**
 * A mobile number out of what was typed or pasted: contacts and messages write it with blanks, "-" and "+86", and with
 * signs that nobody sees. Whatever isn't one yet stays as it is.
 */
export function phoneIn(text: string): string {
  const plain = text.normalize('NFKC')
  if (!WRITTEN.test(plain)) return text
  const digits = plain.replace(/\D/g, '').replace(/^(00)?86(?=1)/, '')
  return digits.startsWith('1') ? digits.slice(0, 11) : text
}
/** What is searched for, where that may be a number as well as an account or a name. */
export function wordsIn(text: string): string {
  const words = text.trim()
  return /^\d*$|\p{L}/u.test(words) ? words : phoneIn(words)
}
