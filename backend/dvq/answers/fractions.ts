/** An exact fraction in lowest terms. The numerator has the sign. */
export type Fraction = readonly [above: bigint, below: bigint]

function commonFactor(one: bigint, other: bigint): bigint {
  while (other) [one, other] = [other, one % other]
  return one < 0n ? -one : one
}

export function fraction(above: bigint, below = 1n): Fraction {
  if (!below) throw new Error('divided by nothing')
  const factor = commonFactor(above, below) * (below < 0n ? -1n : 1n)
  return [above / factor, below / factor]
}
export const ZERO = fraction(0n)
export const ONE = fraction(1n)

export const add = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * d + c * b, b * d)
export const times = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * c, b * d)
export const over = ([a, b]: Fraction, [c, d]: Fraction) => fraction(a * d, b * c)
export const minus = ([a, b]: Fraction): Fraction => [-a, b]
export const same = ([a, b]: Fraction, [c, d]: Fraction) => a === c && b === d
export const isWhole = ([, below]: Fraction) => below === 1n

/** Parses a decimal such as "12.50". */
export function decimal(text: string): Fraction {
  const [whole, places = ''] = text.split('.')
  return fraction(BigInt(whole + places), 10n ** BigInt(places.length))
}

/**
 * Formats a number as a decimal if it terminates, otherwise as a fraction. `asFraction` forces a fraction except for
 * whole numbers.
 */
export function written([above, below]: Fraction, asFraction = false): string {
  const sign = above < 0n ? '−' : ''
  const size = above < 0n ? -above : above
  // A decimal terminates if the denominator only has the factors 2 and 5.
  let places = 0
  while (places < 40 && 10n ** BigInt(places) % below) places++
  if (below !== 1n && (asFraction || places === 40)) return `${sign}${size}/${below}`
  const digits = String((size * 10n ** BigInt(places)) / below).padStart(places + 1, '0')
  return sign + digits.slice(0, digits.length - places) + (places ? `.${digits.slice(-places)}` : '')
}
