import type { Solution } from '.'
import {
  add,
  decimal,
  fraction,
  type Fraction,
  isWhole,
  minus,
  ONE,
  over,
  same,
  times,
  written,
  ZERO,
} from './fractions'

/**
 * A term as (a·x + b) / (c·x + d), where x is the unknown. This way "48 ÷ ( ) = 6" can be solved like "2x + 5 = 17".
 */
type Value = readonly [a: Fraction, b: Fraction, c: Fraction, d: Fraction]

const known = (number: Fraction): Value => [ZERO, number, ZERO, ONE]
const isZero = ([above]: Fraction) => !above
/** Returns the value of a term, or `undefined` if it contains the unknown. */
const numberIn = ([a, b, c, d]: Value) => (isZero(a) && isZero(c) ? over(b, d) : undefined)

const refuse = (reason: string) => {
  throw new Error(reason)
}

function sumOf(one: Value, other: Value): Value {
  const [a, b, c, d] = one
  const number = numberIn(other)
  if (number) return [add(a, times(c, number)), add(b, times(d, number)), c, d]
  if (numberIn(one)) return sumOf(other, one)
  const [e, f, g, h] = other
  if (!isZero(c) || !isZero(g)) return refuse('no simple equation')
  return [add(over(a, d), over(e, h)), add(over(b, d), over(f, h)), ZERO, ONE]
}
function productOf(one: Value, other: Value): Value {
  const number = numberIn(other)
  if (!number) return numberIn(one) ? productOf(other, one) : refuse('no simple equation')
  const [a, b, c, d] = one
  return [times(a, number), times(b, number), c, d]
}
function shareOf(one: Value, [a, b, c, d]: Value): Value {
  if (isZero(a) && isZero(b)) return refuse('divided by nothing')
  return productOf(one, [c, d, a, b])
}

/** Normalises operators. A blank becomes "□". */
const plain = (text: string) =>
  text
    .replace(/²/g, '^2')
    .replace(/³/g, '^3')
    .normalize('NFKC')
    .replace(/[—–−]/g, '-')
    .replace(/\(\s*\)|\[\s*\]|_{2,}|(?<=^|[-+×÷=])\s*口(?=\s*(?:$|[-+×÷=]))/g, '□')
    // Chinese characters that look like operators.
    .replace(/(?<=[\d)x□])\s*一\s*(?=[\d(x□])/g, '-')
    .replace(/(?<=[\d)x□])\s*十\s*(?=[\d(x□])/g, '+')
    .replace(/(?<=[\d)x□])\s*二\s*$/, '=')
    // Between two numbers, "x" is a multiplication sign.
    .replace(/(?<=[\d)□])\s*[xX*]\s*(?=[\d(□])/g, '×')
    .replace(/X/g, 'x')
    .replace(/\[/g, '(')
    .replace(/\]/g, ')')

/** Largest accepted exponent. Larger ones are recognition errors. */
const MAX_POWER = 20n
const TOKEN = /\d+(?:\.\d+)?|[-+×÷/^%()x□]/y

function tokensOf(text: string): string[] {
  const tokens: string[] = []
  for (let at = 0; at < text.length;) {
    TOKEN.lastIndex = at
    const [token] = TOKEN.exec(text) ?? refuse('no sum')
    at += token.length
    const blanks = /^\s*/.exec(text.slice(at))![0].length
    // Digits after a space could belong to "2 1/3", or to another line.
    if (blanks && /\d$/.test(token) && /\d/.test(text[at + blanks] ?? '')) refuse('no sum')
    at += blanks
    tokens.push(token)
  }
  return tokens
}

/** Evaluates a term and adds each calculation step without unknowns to `steps`. */
function reckon(text: string, steps: string[], asFraction: boolean): Value {
  const tokens = tokensOf(text)
  let at = 0
  const work = (sign: string, one: Value, other: Value): Value => {
    const ways: Record<string, () => Value> = {
      '+': () => sumOf(one, other),
      '-': () => sumOf(one, productOf(other, known(minus(ONE)))),
      '×': () => productOf(one, other),
      '÷': () => shareOf(one, other),
    }
    const result = ways[sign]()
    const numbers = [one, other, result].map(numberIn)
    if (numbers.every((number) => number !== undefined)) {
      const [a, b, c] = numbers.map((number) => written(number, asFraction))
      steps.push(`${a} ${sign.replace('-', '−')} ${b} = ${c}`)
    }
    return result
  }
  function single(): Value {
    const token = tokens[at++] ?? ''
    if (token === '(') {
      const value = sum()
      return tokens[at++] === ')' ? value : refuse('open bracket')
    }
    if (token === 'x' || token === '□') return [ONE, ZERO, ZERO, ONE]
    return /^\d/.test(token) ? known(decimal(token)) : refuse('no sum')
  }
  function power(): Value {
    let value = single()
    if (tokens[at] === '^') {
      const [number, exponent] = [numberIn(value) ?? refuse('no simple equation'), decimal(tokens[at + 1] ?? '0')]
      const [times] = exponent
      if (!isWhole(exponent) || times < 2n || times > MAX_POWER) refuse('no sum')
      value = known(fraction(number[0] ** times, number[1] ** times))
      steps.push(`${written(number)} 的 ${times} 次方 = ${written(numberIn(value)!)}`)
      at += 2
    }
    if (tokens[at] === '%') {
      at++
      value = productOf(value, known(fraction(1n, 100n)))
    }
    return value
  }
  /** "3/4" is a single number: "1 ÷ 3/4" isn't "1 ÷ 3 ÷ 4". */
  function part(): Value {
    const value = power()
    if (tokens[at] !== '/') return value
    at++
    const result = shareOf(value, power())
    return tokens[at] === '/' ? refuse('read in two ways') : result
  }
  function product(): Value {
    let value = part()
    for (let isShared = false; ;) {
      const [before, sign] = [tokens[at - 1], tokens[at]]
      if (sign === '×' || sign === '÷') {
        at++
        value = work(sign, value, part())
        isShared = sign === '÷'
      } else if ((sign === 'x' || sign === '(') && before !== '□' && before !== 'x') {
        // "2x" and "2(x + 1)" have no operator. "6 ÷ 2(1 + 2)" is ambiguous.
        if (isShared || tokens[at - 2] === '/') return refuse('read in two ways')
        value = work('×', value, part())
      } else return value
    }
  }
  function sum(): Value {
    const isNegative = tokens[at] === '-'
    if (isNegative) at++
    let value = product()
    if (isNegative) value = productOf(value, known(minus(ONE)))
    while (tokens[at] === '+' || tokens[at] === '-') value = work(tokens[at++], value, product())
    return value
  }
  const value = sum()
  return at === tokens.length ? value : refuse('no sum')
}

/** Solves the equation for the unknown. */
function unknownIn(left: Value, right: Value): Fraction {
  const [a, b, c, d] = sumOf(left, productOf(right, known(minus(ONE))))
  if (isZero(a)) return refuse('anything or nothing')
  const unknown = over(minus(b), a)
  return isZero(add(times(c, unknown), d)) ? refuse('divided by nothing') : unknown
}

const ASKS =
  /^(?:请问|请|帮我)?(?:用?(?:口算|笔算|(?:列?竖式|脱式|递等式|简便方法)?计算|算一算|算)|解方程|求未知数x?|求x的值|求x)?(?:下面?各?题)?[:,。\s]*|(?:的(?:和|差|积|商|值|结果|得数|答案)?)?(?:是|等于|得|=)?(?:多少|几)?[\s?。]*$/g
const DIVISION = /^(\d+)÷(\d+)$/

/** For a division of whole numbers, returns both the quotient with remainder and the decimal. */
function shared(one: bigint, other: bigint): Solution {
  const [times, rest] = [one / other, one % other]
  const exact = written(fraction(one, other))
  const kind = exact.includes('/') ? '分数' : '小数'
  return {
    answer: `${times}……${rest}（写成${kind}是 ${exact}）`,
    analysis: `${one} ÷ ${other} = ${times}……${rest}\n验算：${times} × ${other} + ${rest} = ${one}`,
  }
}

/**
 * Solves a calculation or an equation with one unknown. Besides it, the text may only contain words that ask for the
 * solution, as other words could change the task. Returns `undefined` if there is no exact solution.
 */
export function solveSum(text: string): Solution | undefined {
  const sum = plain(text)
    .replace(ASKS, '')
    // Remove the blanks for a quotient and its remainder, as in "17÷5=( )……( )".
    .replace(/=\s*□\s*[….·]+\s*□$/, '=')
    .trim()
  const [left, right = '', ...more] = sum.split('=').map((side) => side.trim())
  if (more.length || !/[-+×÷/^%x□]/.test(left + right)) return
  const asFraction = /\//.test(sum) && !/[.%]/.test(sum)
  const steps: string[] = []
  try {
    const value = reckon(left, steps, asFraction)
    const result = numberIn(value)
    if (result && (!right || right === '□')) {
      const [, one, other] = DIVISION.exec(left.replace(/\s/g, '')) ?? []
      if (one && !isWhole(result)) return shared(BigInt(one), BigInt(other))
      return steps.length ? { answer: written(result, asFraction), analysis: steps.join('\n') } : undefined
    }
    if (!right) return
    const other = reckon(right, [], asFraction)
    // If the given result is wrong, the text was probably misread.
    if (result && numberIn(other)) {
      if (!steps.length || !same(result, numberIn(other)!)) return
      return { answer: written(result, asFraction), analysis: steps.join('\n') }
    }
    const unknown = unknownIn(value, other)
    const answer = written(unknown, asFraction)
    const isBlank = sum.includes('□')
    if (!isBlank) return { answer: `x = ${answer}`, analysis: `代入检验：x = ${answer} 时，等号两边相等。` }
    // Skip sums with several blanks, which have no unique solution, and results that pupils don't expect: negative
    // ones, and fractions if the sum only has whole numbers.
    const isSound = sum.split('□').length === 2 && !sum.includes('x') && unknown[0] >= 0n
    if (!isSound || (!isWhole(unknown) && !/[./%]/.test(sum))) return
    return { answer, analysis: sum.replace('□', ` ${answer} `).replace(/\s+/g, ' ') }
  } catch {
    return
  }
}
