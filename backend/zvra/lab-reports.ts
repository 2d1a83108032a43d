import type { Person } from '../shared/request/people'
import { ownPaper } from '../shared/request/papers'
import { recogniseText } from '../shared/text/print'
import { CERTAIN, type RecognisedLine } from '../shared/text/recognised'

/** Minimum certainty of a digit. Smeared ones are read as others with a certainty of up to 87 %. */
const CERTAIN_DIGIT = 0.9

interface Token {
  text: string
  isCertain: boolean
}
/** Returns the words and numbers in a row of a table. */
function tokensIn(row: RecognisedLine[]): Token[] {
  const tokens: Token[] = []
  for (const { characters, isCutOff } of row) {
    let isNew = true
    for (const { text, certainty } of characters) {
      const isCertain = certainty >= (/\d/.test(text) ? CERTAIN_DIGIT : CERTAIN) && !isCutOff
      if (text === ' ') isNew = true
      else if (isNew) {
        tokens.push({ text, isCertain })
        isNew = false
      } else {
        const last = tokens.at(-1)!
        last.text += text
        last.isCertain &&= isCertain
      }
    }
  }
  return joinRanges(tokens.map(({ text, isCertain }) => ({ text: text.normalize('NFKC'), isCertain })))
}
/** Joins ranges that are printed with spaces, such as "3.9 - 6.1". */
function joinRanges(tokens: Token[]): Token[] {
  const joined: Token[] = []
  for (const token of tokens) {
    const last = joined.at(-1)
    const isPart =
      last &&
      (/^[\d.]+[-~—–]+$|^[<>≤≥]$/.test(last.text) ? /^[\d.]+$/ : /^[\d.]+$/.test(last.text) && /^[-~—–]+[\d.]*$/)
    if (isPart && isPart.test(token.text)) {
      joined[joined.length - 1] = { text: last!.text + token.text, isCertain: last!.isCertain && token.isCertain }
    } else joined.push(token)
  }
  return joined
}

const NUMBER = '\\d+(?:\\.\\d+)?'
const VALUE = new RegExp(`^(${NUMBER})([↑↓HL]?)$`)
const RANGE = new RegExp(`^(${NUMBER})[-~—–]+(${NUMBER})$`)
const LIMIT = new RegExp(`^([<>≤≥])=?(${NUMBER})$`)
/** Results and references that are words, such as "阳性" and "阴性(-)". */
const WORDS = /^\P{L}*(?:[弱强]?[阴阳]性|未见\p{L}*|未?检出|清亮|透明|[微浑混]?浊|[淡深]?黄色?)\P{L}*$/u
/** Returns the lowest and highest normal value. */
function limitsOf(text: string): [low: number, high: number] | undefined {
  const [, low, high] = RANGE.exec(text) ?? []
  if (low) return Number(low) < Number(high) ? [Number(low), Number(high)] : undefined
  const [, sign, limit] = LIMIT.exec(text) ?? []
  if (sign) return /[<≤]/.test(sign) ? [-Infinity, Number(limit)] : [Number(limit), Infinity]
}

interface Result {
  name: string
  value: string
  range: string
  isOutside: boolean
}
/** Returns the results in a row. Those that aren't certain or consist of words are `undefined`. */
function resultsIn(row: RecognisedLine[]): (Result | undefined)[] {
  const groups: { names: Token[]; values: Token[]; ranges: Token[] }[] = []
  for (const token of tokensIn(row)) {
    const isName = /\p{Script=Han}{2}/u.test(token.text) && !WORDS.test(token.text)
    const group = groups.at(-1)
    // Reports can have two tables side by side.
    const isComplete = !group || (group.values.length && group.ranges.length) || WORDS.test(group.names.at(-1)!.text)
    if (isName && isComplete) {
      groups.push({ names: [token], values: [], ranges: [] })
    } else if (!group) continue
    else if (limitsOf(token.text)) group.ranges.push(token)
    else if (VALUE.test(token.text)) group.values.push(token)
    else if (!group.values.length && !group.ranges.length) group.names.push(token)
  }
  return groups
    .filter(({ names, ranges }) => ranges.length || names.some(({ text }) => WORDS.test(text)))
    .map(({ names, values: [value, ...otherValues], ranges: [range, ...otherRanges] }) => {
      if (!value || otherValues.length || otherRanges.length) return
      if (![...names, value, range].every(({ isCertain }) => isCertain)) return
      const [, number, arrow] = VALUE.exec(value.text)!
      const [low, high] = limitsOf(range.text)!
      const [isLow, isHigh] = [Number(number) < low, Number(number) > high]
      // If the printed arrow says otherwise, something was misread.
      if (arrow && !(/[↑H]/.test(arrow) ? isHigh : isLow)) return
      return {
        name: names.map(({ text }) => text).join(' '),
        value: value.text,
        range: range.text,
        isOutside: isLow || isHigh,
      }
    })
}

/** Minimum number of results on a lab report. Other texts contain numbers and ranges, too. */
const MIN_RESULTS = 3
/**
 * Returns the values on a photographed lab report that are outside their printed range, exactly as they were read.
 * Returns `undefined` for other photos.
 */
export async function readLabReport(photo: unknown, me: Person): Promise<string | undefined> {
  const address = ownPaper(photo, me)
  if (!address.startsWith('/uploads/')) return
  const { lines } = await recogniseText(address, { me }).catch(() => ({ lines: [] }))
  const rows = new Map<number, RecognisedLine[]>()
  for (const line of lines) rows.set(line.row, [...(rows.get(line.row) ?? []), line])
  const results = [...rows.values()].flatMap(resultsIn)
  const certain = results.filter((result) => result !== undefined)
  if (results.length < MIN_RESULTS || !certain.length) return
  const outside = certain.filter(({ isOutside }) => isOutside)
  const list = outside.map(({ name, value, range }) => `- **${name}**：${value}（参考范围 ${range}）`)
  const unclear = results.length - certain.length
  return [
    list.length
      ? `下面这些数值在报告印的参考范围之外，是照着照片认出来的：\n\n${list.join('\n')}`
      : `我看清的 ${certain.length} 项里，没有认出超出参考范围的数值。这不等于报告正常。`,
    `我可能看错或看漏，请对照纸质报告逐项核对。${unclear ? `有 ${unclear} 项没看清，或结果是文字，没有列出来。` : ''}`,
    '这些数值说明什么，要结合您的情况，请把报告发给医生看。',
  ].join('\n\n')
}
