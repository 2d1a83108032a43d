import { type Box, CERTAIN, NUMBER_IN_CIRCLE, type RecognisedLine } from '../../shared/text/recognised'

/** An exercise on a photo. */
export interface Exercise extends Box {
  /** The recognised text. */
  text: string
  /** The text without the exercise's number. */
  question: string
  /**
   * Whether the question can't be calculated: it may still begin with the exercise's number, be incomplete, or have a
   * circle that was read as "0".
   */
  isDoubtful: boolean
  /** Whether all its characters are certain. */
  isCertain: boolean
}

/** Matches the number of an exercise: "3.", "3、", "(3)" or "③". */
const NUMBER = new RegExp(
  `^\\s*(?:[${NUMBER_IN_CIRCLE}①-⑳]|[(（](\\d{1,2})[)）]|([1-9]\\d?)\\s*[.．、,，)）])[.．、]?\\s*`,
)
/** Matches texts with a line that may begin with a number such as "3.5". */
const UNSURE = /^\s*[1-9]\d?\s*[.．,，]\s*\d/m

interface Numbered {
  /** 0 for numbers in circles, as they are often misread. Missing if there is no number. */
  value?: number
  question: string
  /** Whether the number may be the beginning of a decimal. */
  isUnsure: boolean
}
export function withoutNumber(text: string): Numbered {
  const [number, inBrackets, plain] = NUMBER.exec(text) ?? []
  const isUnsure = UNSURE.test(text)
  if (!number) return { question: text, isUnsure }
  return { value: Number(inBrackets ?? plain ?? 0), question: text.slice(number.length), isUnsure }
}

const CHINESE_WORDS = /\p{Script=Han}{2}/u
/** Matches Chinese or English words, but not units such as "cm". */
export const WORDS = /\p{Script=Han}{2}|[a-z]{3}/iu
/** Whether a text is a calculation: it has a "=" or "≈", and no Chinese words. */
const isSum = (text: string) => /[=＝≈]/.test(text) && !CHINESE_WORDS.test(text)
/** Whether a text may be a calculation without "=", such as "25×4". */
const isOpenSum = (text: string) => !/[=＝≈]/.test(text) && !WORDS.test(text)

/** Minimum certainty of a "0" in a line such as "9+6014". Less certain ones may be the circle in "9+6○14". */
const CERTAIN_ZERO = 0.99
export const mayHaveCircle = ({ text, characters }: RecognisedLine): boolean =>
  isOpenSum(text) && characters.some(({ text, certainty }) => text === '0' && certainty < CERTAIN_ZERO)

interface Piece extends Box, Numbered {
  text: string
  isCertain: boolean
  mayHaveCircle: boolean
}
const pieceOf = (line: RecognisedLine): Piece => ({
  ...line,
  ...withoutNumber(line.text),
  mayHaveCircle: mayHaveCircle(line),
  isCertain: line.characters.every(({ certainty }) => certainty >= CERTAIN),
})

/** Whether a text begins with a number and an exercise. Doesn't match the result in "x+4.5=12.5". */
function isNumberedExercise(text: string): boolean {
  const { value, question } = withoutNumber(text)
  return value !== undefined && /[=＝\p{Script=Han}]/u.test(question)
}

/** Splits a line behind a "=" that is followed by the next exercise. */
function splitLine(line: RecognisedLine): RecognisedLine[] {
  const { characters } = line
  const at = characters.findIndex(
    ({ text }, index) =>
      text !== ' ' &&
      /[=＝]\s*$/.test(textOf(characters.slice(0, index))) &&
      isNumberedExercise(textOf(characters.slice(index))),
  )
  if (at < 1) return [line]
  const part = (characters: RecognisedLine['characters']) => ({ ...line, characters, text: textOf(characters) })
  return [
    { ...part(characters.slice(0, at)), right: characters[at - 1].left },
    ...splitLine({ ...part(characters.slice(at)), left: characters[at].left }),
  ]
}
const textOf = (characters: RecognisedLine['characters']) => characters.map(({ text }) => text).join('')

/** Joins the parts of a line that belong together: a number and its exercise, or two brackets around a blank. */
function joinLines(lines: RecognisedLine[]): RecognisedLine[] {
  const joined: RecognisedLine[] = []
  for (const line of lines) {
    const previous = joined.at(-1)
    const isNumber = previous && withoutNumber(previous.text).question === ''
    const isOpen = previous && /[(（][^)）]*$/.test(previous.text) && /^[^(（]*[)）]/.test(line.text)
    if (previous?.row !== line.row || !(isNumber || isOpen)) joined.push(line)
    else {
      joined[joined.length - 1] = {
        ...previous,
        right: line.right,
        top: Math.min(previous.top, line.top),
        bottom: Math.max(previous.bottom, line.bottom),
        text: `${previous.text} ${line.text}`,
        characters: [
          ...previous.characters,
          { text: ' ', certainty: 1, left: previous.right, right: line.left },
          ...line.characters,
        ],
      }
    }
  }
  return joined
}

const heightOf = ({ top, bottom }: Box) => bottom - top
/** Returns the exercises row by row or column by column, as they are numbered. */
function inOrder(rows: Piece[], height: number): Piece[] {
  const columns: Piece[][] = []
  for (const piece of [...rows].sort((a, b) => a.left - b.left)) {
    const column = columns.at(-1)
    if (column && piece.left - column[0].left < height * 2) column.push(piece)
    else columns.push([piece])
  }
  const byColumn = columns.flatMap((column) => column.sort((a, b) => a.top - b.top))
  return runOf(byColumn) > runOf(rows) ? byColumn : rows
}

/** Minimum number of exercises that count on, such as 1., 2., 3. Fewer can be a coincidence. */
const MIN_RUN = 3
/** Minimum share of the exercises that have a number if all of them are numbered. */
const MIN_SHARE = 0.6
/** Returns how many numbers follow on the previous one. */
function runOf(pieces: Piece[]): number {
  const values = pieces.flatMap(({ value }) => value ?? [])
  return 1 + values.filter((value, index) => value && value - 1 === values[index - 1]).length
}

/** Whether numbers such as "3." in "3.5+2=" belong to the exercises. Returns `undefined` if that isn't certain. */
function areExerciseNumbers(sums: Piece[]): boolean | undefined {
  const run = runOf(sums)
  if (run >= Math.max(MIN_RUN, sums.length * MIN_SHARE)) return true
  return sums.length > MIN_RUN && run < sums.length * (1 - MIN_SHARE) ? false : undefined
}

/** Whether all numbers of a section count on, so that a single "1. 3×4=" between other exercises isn't a decimal. */
function countOn(pieces: Piece[]): boolean {
  const numbers = pieces.filter(({ value }) => value !== undefined).length
  return numbers >= MIN_RUN && runOf(pieces) === numbers
}

/** Returns the exercises whose number is one higher than the previous one, or one lower than the next one. */
function inSequence(pieces: Piece[]): Piece[] {
  const numbered = pieces.filter(({ value }) => value)
  const isNext = (a?: Piece, b?: Piece) => a && b && a.value! + 1 === b.value
  return numbered.filter((piece, index) => isNext(numbered[index - 1], piece) || isNext(piece, numbered[index + 1]))
}

/** Splits a page before its headings: texts with Chinese words, except for questions such as "3. 还剩几只？". */
function sectionsOf(pieces: Piece[]): Piece[][] {
  const sections: Piece[][] = [[]]
  for (const piece of pieces) {
    if (CHINESE_WORDS.test(piece.text) && !(piece.value && /[?？]/.test(piece.text))) sections.push([])
    sections.at(-1)!.push(piece)
  }
  return sections
}

/** Finds the numbered exercises of a section, and those that may begin with a hidden or misread number. */
function findNumbers(pieces: Piece[], height: number) {
  const sums = pieces.filter(({ text }) => isSum(text))
  const areNumbers = areExerciseNumbers(sums) ?? (countOn(pieces) || undefined)
  const numbered = new Set(pieces.filter(({ value, isUnsure }) => value !== undefined && (!isUnsure || areNumbers)))
  const counted = new Set(areNumbers ? inSequence(pieces) : [])
  // In "1.2×4=", the number of the exercise may be hidden.
  const mayBeDecimal = (piece: Piece) => piece.isUnsure && areNumbers !== false && !counted.has(piece)
  const hasNumber = (piece: Piece) => numbered.has(piece) && !mayBeDecimal(piece)
  const areNumbered = sums.filter(hasNumber).length >= MIN_RUN
  // In "(1) 3×4=  5+6=", only the first column is numbered.
  const isInNumberedColumn = ({ left }: Piece) => {
    const column = sums.filter((other) => Math.abs(other.left - left) < height * 2)
    return column.length < MIN_RUN || column.some(hasNumber)
  }
  const mayHaveNumber = (piece: Piece) => areNumbered && !numbered.has(piece) && isInNumberedColumn(piece)
  const doubtful = pieces.filter((piece) => mayBeDecimal(piece) || mayHaveNumber(piece))
  return { pieces, numbered, doubtful }
}

const normalise = (text: string) =>
  text
    .normalize('NFKC')
    .replace(/\s/g, '')
    .replace(/[一—–−]/g, '-')

/** Whether a calculation without "=" goes on in the line below it. */
const goesOn = (above: string, below: string) =>
  isOpenSum(above) && (/[-+×÷x(]$/.test(normalise(above)) || /^[-+×÷x][\d(]/.test(normalise(below)))

/** Whether the texts begin with numbers without a dot, such as "1 680÷8=" or "1-680÷8=". */
function areCounted(texts: string[]): boolean {
  const isNumber = (text: string, number: number) => {
    const rest = text.startsWith(String(number)) ? text.slice(String(number).length) : ''
    return /^[-/:.·]?[\d(x□]/.test(rest) && /\D/.test(rest.slice(1).replace(/[=?]/g, ''))
  }
  const plain = texts.map(normalise)
  // A few numbers may be missing in between.
  let [next, found] = [1, 0]
  for (const text of plain) {
    const step = [0, 1, 2, 3].slice(0, next < 10 ? 2 : 4).find((step) => isNumber(text, next + step))
    if (step === undefined) continue
    next += step + 1
    found++
  }
  return found >= Math.max(MIN_RUN, plain.length * MIN_SHARE)
}

/** Minimum gaps between exercises, relative to the height of a line. */
const [GAP, GAP_OF_NUMBERED] = [1.1, 2.5]
/** Margin around an exercise, relative to the height of a line. */
const MARGIN = 0.1
/** Whether an exercise may go on outside the photo. */
export const isAtEdge = (
  { left, top, right, bottom }: Box,
  { width, height }: { width: number; height: number },
  lineHeight = bottom - top,
): boolean => Math.min(left, top, width - right, height - bottom) < lineHeight * MARGIN

/** Returns the exercises on a page in the order of their numbers. */
export function exercisesOn({
  lines,
  width,
  height,
}: {
  lines: RecognisedLine[]
  width: number
  height: number
}): Exercise[] {
  const pieces = joinLines(lines.flatMap(splitLine)).map(pieceOf)
  const usual = pieces.map(heightOf).sort((a, b) => a - b)[pieces.length >> 1]
  const sections = sectionsOf(pieces).map((section) => findNumbers(inOrder(section, usual), usual))
  const order = sections.flatMap(({ pieces }) => pieces)
  const numbered = new Set(sections.flatMap(({ numbered }) => [...numbered]))
  const doubtful = new Set(sections.flatMap(({ doubtful }) => doubtful))
  const isNumbered = (piece: Piece) => numbered.has(piece)
  const first = Math.min(...pieces.filter(isNumbered).map(({ top }) => top))
  const gap = usual * (first < Infinity ? GAP_OF_NUMBERED : GAP)
  const exercises: { first: Piece; last: Piece; exercise: Exercise }[] = []
  // Text above the first number is a heading, unless it is a calculation.
  for (const piece of pieces.filter(({ text, bottom }) => first === Infinity || bottom > first || isSum(text))) {
    const isAbove = (other: Box) => other.top < piece.top && other.left < piece.right && piece.left < other.right
    const [above] = exercises.filter(({ last }) => isAbove(last)).sort((a, b) => b.last.bottom - a.last.bottom)
    const belongsToText = above && isNumbered(above.first) && !isSum(above.last.text)
    const isNew =
      !above || isNumbered(piece) || piece.top - above.last.bottom > gap || (isSum(piece.text) && !belongsToText)
    const { left, right, top, bottom, text, isCertain } = piece
    if (isNew) {
      const [lineAbove] = pieces.filter(isAbove).sort((a, b) => b.bottom - a.bottom)
      const isPart = lineAbove && goesOn(lineAbove.text, text)
      if (isPart && above) above.exercise.isDoubtful = true
      const isDoubtful = isPart || doubtful.has(piece) || piece.mayHaveCircle
      const question = isNumbered(piece) ? piece.question : text
      const exercise = { left, right, top, bottom, text, question, isDoubtful, isCertain }
      exercises.push({ first: piece, last: piece, exercise })
    } else {
      const { exercise } = above
      above.last = piece
      exercise.left = Math.min(exercise.left, left)
      exercise.right = Math.max(exercise.right, right)
      exercise.bottom = bottom
      exercise.text += `\n${text}`
      exercise.question += `\n${text}`
      exercise.isCertain &&= isCertain
      exercise.isDoubtful ||= piece.mayHaveCircle
    }
  }
  exercises.sort((a, b) => order.indexOf(a.first) - order.indexOf(b.first))
  const areAllDoubtful = areCounted(
    exercises.flatMap(({ first, exercise }) => (isNumbered(first) ? [] : exercise.text)),
  )
  const margin = usual * MARGIN
  return exercises.map(({ first, exercise }) => ({
    ...exercise,
    isDoubtful:
      exercise.isDoubtful || (areAllDoubtful && !isNumbered(first)) || isAtEdge(exercise, { width, height }, usual),
    left: Math.max(0, Math.round(exercise.left - margin)),
    top: Math.max(0, Math.round(exercise.top - margin)),
    right: Math.min(width, Math.round(exercise.right + margin)),
    bottom: Math.min(height, Math.round(exercise.bottom + margin)),
  }))
}
