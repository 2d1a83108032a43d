import { area, read, Refusal } from '../shared/request/area'
import { readPrint, type Line } from '../shared/text/print'
import { NUMBER, solve } from './answers'
import { translated } from './translation'

const { on } = area('dvq')

/** A gap of so many lines begins a new exercise; a larger one where they have numbers, of which one may be misread. */
const [GAP, GAP_OF_NUMBERED] = [1.1, 2.5]
/** Around an exercise, in heights of its first line. */
const MARGIN = 0.25

/** Lines that belong together: up to the next number, or to the next gap. */
function regionsOf(all: Line[]): Line[][] {
  const isNumbered = all.some(({ text }) => NUMBER.test(text))
  // What stands above the first number is a heading.
  const lines = isNumbered ? all.slice(all.findIndex(({ text }) => /\d/.test(text))) : all
  const gap = isNumbered ? GAP_OF_NUMBERED : GAP
  const regions: Line[][] = []
  for (const [at, line] of lines.entries()) {
    const before = lines[at - 1]
    const isApart = !before || line.top - before.bottom > (line.bottom - line.top) * gap
    if (isApart || NUMBER.test(line.text)) regions.push([line])
    else regions.at(-1)!.push(line)
  }
  return regions
}

/** Its corners from the top left on, clockwise. */
function boundingBox(lines: Line[]): string {
  const margin = Math.round((lines[0].bottom - lines[0].top) * MARGIN)
  const left = Math.max(0, Math.min(...lines.map(({ left }) => left)) - margin)
  const top = Math.max(0, lines[0].top - margin)
  const right = Math.max(...lines.map(({ right }) => right)) + margin
  const bottom = Math.max(...lines.map(({ bottom }) => bottom)) + margin
  return [left, top, right, top, right, bottom, left, bottom].join()
}

/** The place of a picture that a page has uploaded; papers of others, and all other files, are none. */
export function photoAt(url: unknown): string {
  const address = /\/uploads\/[0-9a-f]{32}\.(?:jpg|png|webp)$/.exec(String(url))?.[0]
  if (!address) throw new Refusal('图片不存在')
  return address
}

/** A picture is read before anything else is done, since that takes a moment. */
const withPrint = async (context: Parameters<typeof read>[0]) => {
  const data = await read(context)
  return { ...data, lines: await readPrint(photoAt(data.fileUrl)) }
}

const textOf = (lines: Line[]) => lines.map(({ text }) => text).join('\n')
/** An exercise alone. What makes no sense as a text is read once more as a sum; only decimal points would get lost then. */
async function withExercise(context: Parameters<typeof read>[0]) {
  const data = await read(context)
  const photo = photoAt(data.fileUrl)
  const text = textOf(await readPrint(photo, 'block'))
  const isSum = /\d\D*=/.test(text) && !/\d\.\d/.test(text)
  if (!isSum || solve(text)) return { ...data, text }
  const sum = textOf(await readPrint(photo, 'sum'))
  return { ...data, text: solve(sum) ? sum : text }
}

on(
  'open/qietu',
  ({ data }) =>
    JSON.stringify({
      Result: { regions: regionsOf(data.lines).map((lines) => ({ boundingBox: boundingBox(lines) })) },
    }),
  withPrint,
)

/** Pages show it with markup. */
const markedUp = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/\n/g, '<br>')

on(
  'open/souti',
  ({ data: { text } }) => {
    const solution = solve(text)
    const question = markedUp(text)
    const questions = solution
      ? [{ questionBody: question, answer: markedUp(solution.answer), analysis: markedUp(solution.analysis) }]
      : []
    return JSON.stringify({ data: { questions, originOcr: question, queryText: question } })
  },
  withExercise,
)
on(
  'open/fanyi',
  async ({ data }) => JSON.stringify({ render_image: await translated(photoAt(data.fileUrl), data.lines, data.to) }),
  withPrint,
)
