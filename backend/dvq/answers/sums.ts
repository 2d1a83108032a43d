import type { Solution } from '.'
import {
  add,
  parseDecimal,
  fraction,
  type Fraction,
  isWhole,
  negate,
  ONE,
  divide,
  areEqual,
  multiply,
  formatFraction,
  ZERO,
} from './fractions'

/** A term as (a·x + b) / (c·x + d), where x is the unknown. The denominator is for equations like "48 ÷ x = 6". */
type Value = readonly [a: Fraction, b: Fraction, c: Fraction, d: Fraction]

const constant = (number: Fraction): Value => [ZERO, number, ZERO, ONE]
const isZero = ([above]: Fraction) => !above
/** Returns the value of a term, or `undefined` if it depends on the unknown. */
const constantOf = ([a, b, c, d]: Value) => (isZero(a) && isZero(c) ? divide(b, d) : undefined)

const fail = (reason: string) => {
  throw new Error(reason)
}

function sumOf(left: Value, right: Value): Value {
  const [a, b, c, d] = left
  const number = constantOf(right)
  if (number) return [add(a, multiply(c, number)), add(b, multiply(d, number)), c, d]
  if (constantOf(left)) return sumOf(right, left)
  const [e, f, g, h] = right
  if (!isZero(c) || !isZero(g)) return fail('no simple equation')
  return [add(divide(a, d), divide(e, h)), add(divide(b, d), divide(f, h)), ZERO, ONE]
}
function productOf(left: Value, right: Value): Value {
  const number = constantOf(right)
  if (!number) return constantOf(left) ? productOf(right, left) : fail('no simple equation')
  const [a, b, c, d] = left
  return [multiply(a, number), multiply(b, number), c, d]
}
function quotientOf(left: Value, [a, b, c, d]: Value): Value {
  if (isZero(a) && isZero(b)) return fail('divided by nothing')
  return productOf(left, [c, d, a, b])
}

/** Normalises operators. A blank becomes "□". */
const normalise = (text: string) =>
  text
    .replace(/[⁰¹²³⁴-⁹⁻]+/g, '^$& ')
    .normalize('NFKC')
    .replace(/[—–−]/g, '-')
    .replace(/\(\s*\)|\[\s*\]|_{2,}|(?<=^|[-+×÷=])\s*口(?=\s*(?:$|[-+×÷=]))/g, '□')
    // Text recognition may read operators as these Chinese characters.
    .replace(/(?<=[\d)x□]) *一\s*(?=[\d(x□])/g, '-')
    .replace(/(?<=[\d)x□]) *十\s*(?=[\d(x□])/g, '+')
    .replace(/(?<=[\d)x□])\s*二\s*$/, '=')
    // In a vertical calculation, the second number is below the first.
    .replace(/^(\d{2,})\s+(?=[-+×] *\d+\s*$)/, '$1')
    // Between two numbers, "x" is a multiplication sign.
    .replace(/(?<=[\d)□]) *[xX*]\s*(?=[\d(□])/g, '×')
    .replace(/X/g, 'x')
    .replace(/\[/g, '(')
    .replace(/\]/g, ')')

/** Replaces operators in words, except in "5加3乘2", which can be read in two ways. */
function replaceWords(text: string): string {
  if (/[加减+-]/.test(text) && /[乘除×÷]/.test(text)) return text
  return text
    .replace(/^([\d.]+)\s*除\s*([\d.]+)$/, '$2÷$1')
    .replace(/加上?/g, '+')
    .replace(/减去?/g, '-')
    .replace(/乘以?/g, '×')
    .replace(/除以/g, '÷')
}

/** Larger exponents must be errors of the text recognition. */
const MAX_POWER = 20n
/** Doesn't match numbers such as "09", which are part of a date. */
const TOKEN = /(?!0\d)\d+(?:\.\d+)?|[-+×÷/^%()x□]/y

function tokensOf(text: string): string[] {
  const tokens: string[] = []
  for (let position = 0; position < text.length;) {
    TOKEN.lastIndex = position
    const [token] = TOKEN.exec(text) ?? fail('no sum')
    position += token.length
    const [blanks] = /^\s*/.exec(text.slice(position))!
    position += blanks.length
    // Give up if digits follow after a space: they could belong to "2 1/3".
    if (blanks && /\d$/.test(token) && /\d/.test(text[position] ?? '')) fail('no sum')
    // The next line is another exercise, unless this one has to go on.
    if (blanks.includes('\n') && !/[-+×÷/(]/.test(token)) fail('no sum')
    tokens.push(token)
  }
  return tokens
}

/** Calculates a term, and explains the calculation in `steps`. */
function evaluate(text: string, steps: string[], asFraction: boolean): Value {
  const tokens = tokensOf(text)
  let position = 0
  const calculate = (operator: string, left: Value, right: Value): Value => {
    const operations: Record<string, () => Value> = {
      '+': () => sumOf(left, right),
      '-': () => sumOf(left, productOf(right, constant(negate(ONE)))),
      '×': () => productOf(left, right),
      '÷': () => quotientOf(left, right),
    }
    const result = operations[operator]()
    const numbers = [left, right, result].map(constantOf)
    if (numbers.every((number) => number !== undefined)) {
      const [a, b, c] = numbers.map((number) => formatFraction(number, asFraction))
      steps.push(`${a} ${operator.replace('-', '−')} ${b} = ${c}`)
    }
    return result
  }
  function parseOperand(): Value {
    const token = tokens[position++] ?? ''
    if (token === '(') {
      // Only single numbers have a plus sign. In "(+4+5)", it is a misread digit.
      const hasPlus = tokens[position] === '+'
      if (hasPlus) position++
      const value = hasPlus ? parseFraction() : parseSum()
      return tokens[position++] === ')' ? value : fail('open bracket')
    }
    if (token === 'x' || token === '□') return [ONE, ZERO, ZERO, ONE]
    return /^\d/.test(token) ? constant(parseDecimal(token)) : fail('no sum')
  }
  function parsePower(): Value {
    let value = parseOperand()
    if (tokens[position] === '^') {
      const [number, exponent] = [
        constantOf(value) ?? fail('no simple equation'),
        parseDecimal(tokens[position + 1] ?? '0'),
      ]
      const [times] = exponent
      if (!isWhole(exponent) || times < 2n || times > MAX_POWER) fail('no sum')
      value = constant(fraction(number[0] ** times, number[1] ** times))
      steps.push(`${formatFraction(number)} 的 ${times} 次方 = ${formatFraction(constantOf(value)!)}`)
      position += 2
    }
    if (tokens[position] === '%') {
      position++
      value = productOf(value, constant(fraction(1n, 100n)))
    }
    return value
  }
  /** "3/4" is a single number: "1 ÷ 3/4" isn't "1 ÷ 3 ÷ 4". */
  function parseFraction(): Value {
    const value = parsePower()
    if (tokens[position] !== '/') return value
    position++
    const result = quotientOf(value, parsePower())
    return tokens[position] === '/' ? fail('read in two ways') : result
  }
  function parseProduct(): Value {
    let value = parseFraction()
    for (let isAfterDivision = false; ;) {
      const [previous, operator] = [tokens[position - 1], tokens[position]]
      if (operator === '×' || operator === '÷') {
        position++
        value = calculate(operator, value, parseFraction())
        isAfterDivision = operator === '÷'
      } else if ((operator === 'x' || operator === '(') && previous !== '□' && previous !== 'x') {
        // "2x" and "2(x + 1)" are products, but "6 ÷ 2(1 + 2)" is ambiguous, and "2(1/3)" may be a mixed number.
        const isBeforeFraction = /^\(\d+\/\d+\)/.test(tokens.slice(position).join(''))
        if (isAfterDivision || isBeforeFraction || tokens[position - 2] === '/') return fail('read in two ways')
        value = calculate('×', value, parseFraction())
      } else return value
    }
  }
  function parseSum(): Value {
    const isNegative = tokens[position] === '-'
    if (isNegative) position++
    let value = parseProduct()
    if (isNegative) value = productOf(value, constant(negate(ONE)))
    while (tokens[position] === '+' || tokens[position] === '-')
      value = calculate(tokens[position++], value, parseProduct())
    return value
  }
  const value = parseSum()
  return position === tokens.length ? value : fail('no sum')
}

function solveEquation(left: Value, right: Value): Fraction {
  const [a, b, c, d] = sumOf(left, productOf(right, constant(negate(ONE))))
  if (isZero(a)) return fail('anything or nothing')
  const unknown = divide(negate(b), a)
  return isZero(add(multiply(c, unknown), d)) ? fail('divided by nothing') : unknown
}

const REQUEST_WORDS =
  /^(?:请问|请|帮我)?(?:用?(?:口算|笔算|(?:列?竖式|脱式|递等式|简便方法)?计算|算一算|算)|解方程|求未知数x?|求x的值|求x)?(?:下面?各?题)?[:,。\s]*|(?:的(?:和|差|积|商|值|结果|得数|答案)?)?(?:是|等于|得|=)?(?:多少|几)?[\s?;。]*$/g
const DIVISION = /^(\d+)÷(\d+)$/

/** Returns the quotient with remainder, and the exact result. */
function divideWithRemainder(dividend: bigint, divisor: bigint): Solution {
  const [quotient, remainder] = [dividend / divisor, dividend % divisor]
  const exact = formatFraction(fraction(dividend, divisor))
  const kind = exact.includes('/') ? '分数' : '小数'
  return {
    answer: `${quotient}……${remainder}（写成${kind}是 ${exact}）`,
    analysis: `${dividend} ÷ ${divisor} = ${quotient}……${remainder}\n验算：${quotient} × ${divisor} + ${remainder} = ${dividend}`,
  }
}

/**
 * Matches "x等于几" behind an equation. Without it, "x−3=9 x等于几" would become "x−3=9x". In "6=5 x", x is a factor.
 */
const QUESTION_FOR_X =
  /(?<==.*[\dx)])(?:(?!\s+x[\s?。]*$)[\s,;。]+x(?:的值)?(?:是|等于|得|=)?(?:多少|几)?|求?x(?:的值)?(?:是|等于|得|=)(?:多少|几))[\s?。]*$/

/** Solves a calculation, or an equation with one unknown. Returns `undefined` if the solution isn't certain. */
export function solveSum(text: string): Solution | undefined {
  const calculation = replaceWords(
    normalise(text)
      .replace(QUESTION_FOR_X, '')
      .replace(REQUEST_WORDS, '')
      // Remove the blanks for a quotient and its remainder, as in "17÷5=( )……( )".
      .replace(/=\s*□\s*[….·]+\s*□$/, '=')
      .trim(),
  )
  const [left, right = '', ...rest] = calculation.split('=').map((side) => side.trim())
  if (rest.length || !/[-+×÷/^%x□]/.test(left + right)) return
  const asFraction = /\//.test(calculation) && !/[.%]/.test(calculation)
  const steps: string[] = []
  try {
    const leftValue = evaluate(left, steps, asFraction)
    const result = constantOf(leftValue)
    if (result && (!right || right === '□')) {
      const [, dividend, divisor] = DIVISION.exec(left.replace(/\s/g, '')) ?? []
      if (dividend && !isWhole(result)) return divideWithRemainder(BigInt(dividend), BigInt(divisor))
      return steps.length ? { answer: formatFraction(result, asFraction), analysis: steps.join('\n') } : undefined
    }
    if (!right) return
    const rightValue = evaluate(right, [], asFraction)
    // If the given result is wrong, the text was probably misread.
    if (result && constantOf(rightValue)) {
      if (!steps.length || !areEqual(result, constantOf(rightValue)!)) return
      return { answer: formatFraction(result, asFraction), analysis: steps.join('\n') }
    }
    const unknown = solveEquation(leftValue, rightValue)
    const answer = formatFraction(unknown, asFraction)
    const isBlank = calculation.includes('□')
    if (!isBlank) return { answer: `x = ${answer}`, analysis: `代入检验：x = ${answer} 时，等号两边相等。` }
    // Skip sums with several blanks or an unlikely result: they were probably misread.
    const isPlausible = calculation.split('□').length === 2 && !calculation.includes('x') && unknown[0] >= 0n
    if (!isPlausible || (!isWhole(unknown) && !/[./%]/.test(calculation))) return
    return { answer, analysis: calculation.replace('□', ` ${answer} `).replace(/\s+/g, ' ') }
  } catch {
    return
  }
}
