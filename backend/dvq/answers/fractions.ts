/** A fraction in lowest terms. The numerator has the sign. */
export type Fraction = readonly [numerator: bigint, denominator: bigint]

function greatestCommonDivisor(a: bigint, b: bigint): bigint {
  while (b) [a, b] = [b, a % b]
  return a < 0n ? -a : a
}

/** Calculations with larger numbers would block the server. */
const MAX_NUMBER = 10n ** 100n

export function fraction(numerator: bigint, denominator = 1n): Fraction {
  if (!denominator) throw new Error('divided by nothing')
  if ([numerator, -numerator, denominator, -denominator].some((number) => number > MAX_NUMBER))
    throw new Error('too many digits')
  const factor = greatestCommonDivisor(numerator, denominator) * (denominator < 0n ? -1n : 1n)
  return [numerator / factor, denominator / factor]
}
export const ZERO = fraction(0n)
export const ONE = fraction(1n)

export const add = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * d + c * b, b * d)
export const multiply = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * c, b * d)
export const divide = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * d, b * c)
export const negate = ([a, b]: Fraction): Fraction => [-a, b]
export const areEqual = ([a, b]: Fraction, [c, d]: Fraction) => a === c && b === d
export const isWhole = ([, denominator]: Fraction) => denominator === 1n

export function parseDecimal(text: string): Fraction {
  const [whole, places = ''] = text.split('.')
  return fraction(BigInt(whole + places), 10n ** BigInt(places.length))
}

/**
 * Formats a number as a decimal if it terminates, otherwise as a fraction. `asFraction` forces a fraction except for
 * whole numbers.
 */
export function formatFraction([numerator, denominator]: Fraction, asFraction = false): string {
  const sign = numerator < 0n ? '−' : ''
  const absolute = numerator < 0n ? -numerator : numerator
  // A decimal terminates if the denominator only has the factors 2 and 5.
  let places = 0
  while (places < 40 && 10n ** BigInt(places) % denominator) places++
  if (denominator !== 1n && (asFraction || places === 40)) return `${sign}${absolute}/${denominator}`
  const digits = String((absolute * 10n ** BigInt(places)) / denominator).padStart(places + 1, '0')
  return sign + digits.slice(0, digits.length - places) + (places ? `.${digits.slice(-places)}` : '')
}
