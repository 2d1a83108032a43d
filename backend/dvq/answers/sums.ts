import type { Solution } from '.'

/** So many of the unknown, and so much besides. */
type Value = [unknown: number, known: number]

const tidy = (value: number) => Number(value.toPrecision(12))
const written = (value: number) => String(tidy(value)).replace('-', '−')

/** Signs as printers, keyboards and readers of print have them. */
const plain = (text: string) =>
  text
    .replace(/(\d+(?:\.\d+)?)\s*[%％]/g, '($1÷100)')
    .replace(/(\d+(?:\.\d+)?)²/g, '($1×$1)')
    // Other powers would become digits of their number.
    .replace(/[⁰¹²³⁴-⁹]/g, '^')
    .normalize('NFKC')
    .replace(/[－—–−]/g, '-')
    // Characters that look like them.
    .replace(/(?<=[\d)x])\s*一\s*(?=[\d(x])/g, '-')
    .replace(/(?<=[\d)x])\s*十\s*(?=[\d(x])/g, '+')
    .replace(/\//g, '÷')
    // Between two numbers it is no letter.
    .replace(/(?<=[\d)])\s*[xX*]\s*(?=[\d(])/g, '×')
    .replace(/X/g, 'x')

/** Reads a sum, and notes down each step with numbers alone. */
function reckon(text: string, steps: string[]): Value {
  const tokens = text.match(/\d+(?:\.\d+)?|[-+×÷()x]/g) ?? []
  let at = 0
  const work = (sign: string, [a, b]: Value, [c, d]: Value): Value => {
    if (sign === '×' && a && c) throw new Error('no simple equation')
    if (sign === '÷' && (c || !d)) throw new Error('divided by nothing')
    const result: Value =
      sign === '+'
        ? [a + c, b + d]
        : sign === '-'
          ? [a - c, b - d]
          : sign === '÷'
            ? [a / d, b / d]
            : [a * d + b * c, b * d]
    if (!a && !c) steps.push(`${written(b)} ${sign.replace('-', '−')} ${written(d)} = ${written(result[1])}`)
    return result
  }
  function part(): Value {
    const token = tokens[at++]
    if (token === '-') return part().map((value) => -value) as Value
    let value: Value
    if (token === '(') {
      value = sum()
      if (tokens[at++] !== ')') throw new Error('open bracket')
    } else if (token === 'x') value = [1, 0]
    else if (/^\d/.test(token ?? '')) value = [0, Number(token)]
    else throw new Error('no sum')
    // "2x" and "2(x + 1)" have no sign between them.
    return tokens[at] === 'x' || tokens[at] === '(' ? work('×', value, part()) : value
  }
  function product(): Value {
    let value = part()
    while (tokens[at] === '×' || tokens[at] === '÷') value = work(tokens[at++], value, part())
    return value
  }
  function sum(): Value {
    let value = product()
    while (tokens[at] === '+' || tokens[at] === '-') value = work(tokens[at++], value, product())
    return value
  }
  const value = sum()
  if (at < tokens.length) throw new Error('no sum')
  return value
}

const SUM = /-?[\d(x][-+×÷()x\d.\s]*[-+×÷x][-+×÷()x\d.\s]*(?:=[-+×÷()x\d.\s]*)?/

/** Beside the sum, which stands there as "=": whatever makes something else of it. */
const CHANGES_IT = /[a-z\d%‰√^万亿]|=的(?!和|差|积|商|值|结果|得数|答案|计算)/i

/** A sum, or an equation with one unknown, and nothing else but words around it: half of one would come to something else. */
export function solveSum(text: string): Solution | undefined {
  const [found = ''] = SUM.exec(plain(text)) ?? []
  if (CHANGES_IT.test(plain(text).replace(found, '='))) return
  const [left, right = ''] = found.split('=')
  const steps: string[] = []
  try {
    const [a, b] = reckon(left, steps)
    if (!left.includes('x') && !right.includes('x')) return { answer: written(b), analysis: steps.join('\n') }
    const [c, d] = reckon(right, [])
    if (a === c) return
    const unknown = (d - b) / (a - c)
    const moved = `移项并化简：${a - c === 1 ? '' : written(a - c)}x = ${written(d - b)}`
    return {
      answer: `x = ${written(unknown)}`,
      analysis: `${moved}\n两边同时除以 ${written(a - c)}：x = ${written(unknown)}`,
    }
  } catch {
    return
  }
}
