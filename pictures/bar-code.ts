/** Bars of the digits 0 to 9 in the left half of a barcode: 1 is black. */
const LEFT = '0001101 0011001 0010011 0111101 0100011 0110001 0101111 0111011 0110111 0001011'.split(' ')
/** For each first digit of a barcode: which of the next six digits have inverted and mirrored bars (1). */
const MIRRORED = '000000 001011 001101 001110 010011 011001 011100 010101 010110 011010'.split(' ')

const inverted = (bars: string) => [...bars].map((bar) => (bar === '1' ? '0' : '1')).join('')

/** Returns an EAN-13 barcode as SVG. */
export function barCode(code: string): string {
  const digits = [...code].map(Number)
  const sum = digits.slice(0, 12).reduce((sum, digit, place) => sum + digit * (place % 2 ? 3 : 1), 0)
  if (digits.length !== 13 || (10 - (sum % 10)) % 10 !== digits[12])
    throw new Error(`${code} is not a valid EAN-13 barcode`)
  const left = digits.slice(1, 7).map((digit, index) => {
    if (MIRRORED[digits[0]][index] === '0') return LEFT[digit]
    return [...inverted(LEFT[digit])].reverse().join('')
  })
  const right = digits.slice(7).map((digit) => inverted(LEFT[digit]))
  const bars = ['101', ...left, '01010', ...right, '101'].join('')
  const drawn = [...bars].map((bar, index) =>
    bar === '1' ? `<rect x="${(index + 11) * 3}" y="20" width="3" height="120"/>` : '',
  )
  const text = `<text x="175" y="168" font-family="DejaVu Sans Mono" font-size="24" text-anchor="middle" textLength="285">${code}</text>`
  return `<svg xmlns="http://www.w3.org/2000/svg" width="351" height="184" viewBox="0 0 351 184"><rect width="351" height="184" fill="#fff"/>${drawn.join('')}${text}</svg>`
}
