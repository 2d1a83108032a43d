import { statSync } from 'node:fs'
import { area, Refusal } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import type { Requester } from '../shared/request/queues'
import { filePathOf } from '../shared/request/uploads'
import { plainHtml } from '../shared/text/html'
import {
  photoInk,
  type RecognisedLine,
  type RecognisedText,
  recogniseText,
  recogniseCalculation,
  photoSize,
} from '../shared/text/print'
import { solve, solveSum, solveText, type Solution } from './answers'
import { type Region, regionsOf } from './answers/regions'
import { translatePhoto } from './translation'

const { route } = area('dvq')

const MAX_BYTES = 20 * 1024 * 1024
/** Returns the path of an uploaded picture. Throws a refusal for all other files, such as private ones. */
export function photoAt(url: unknown): string {
  const address = /\/uploads\/[0-9a-f]{32}\.(?:jpg|png|webp)$/.exec(String(url))?.[0]
  const size = address && statSync(filePathOf(address), { throwIfNoEntry: false })?.size
  if (!size) throw new Refusal('图片不存在')
  if (size > MAX_BYTES) throw new Refusal('图片太大，请重新拍照')
  return address
}

/** Exercises on the last photo, by user id. */
const regionsByUser = new Map<string, Region[]>()
const MAX_USERS = 500
function rememberRegions(me: Person, regions: Region[]) {
  regionsByUser.delete(me.id)
  regionsByUser.set(me.id, regions)
  if (regionsByUser.size > MAX_USERS) regionsByUser.delete(regionsByUser.keys().next().value!)
}

route('GET open/qietu', async (call) => {
  const photo = photoAt(call.data.fileUrl)
  const regions = regionsOf(await recogniseText(photo, call), await photoInk(photo, call))
  rememberRegions(call.me, regions)
  // The four corners of each exercise, clockwise from the top left.
  const corners = regions.map(({ left, top, right, bottom }) => [left, top, right, top, right, bottom, left, bottom])
  return JSON.stringify({ Result: { regions: corners.map((numbers) => ({ boundingBox: numbers.join() })) } })
})

const SCALE = 2
const numbersIn = (text: string) => (text.normalize('NFKC').match(/\d+(?:\.\d+)?/g) ?? []).join(' ')
/** Formats a calculation like a textbook: "3x + 5 = 20". */
const formatSum = (sum: string) =>
  sum
    .replace(/(?<=[^-+×÷=(])[-+×÷=]/g, ' $& ')
    .replaceAll('-', '−')
    .trim()
const textOf = (lines: RecognisedLine[]) => lines.map(({ text }) => text).join('\n')

const isHan = (sign?: RecognisedText) => /\p{Script=Han}/u.test(sign?.text ?? '')
/** Solves a calculation that follows a text, such as "解方程：2x + 5 = 17". */
async function solveAfterText(
  lines: RecognisedLine[],
  photo: string,
  requester: Requester,
  size: { width: number; height: number },
) {
  const { characters: signs, top, bottom } = lines.at(-1)!
  // Find the last Chinese word. A single character may be a misread operator.
  const end = signs.findLastIndex((sign, index) => isHan(sign) && isHan(signs[index - 1])) + 1
  const start = end && /[:：]/.test(signs[end]?.text ?? '') ? end + 1 : end
  const [before, first] = [signs[start - 1], signs[start]]
  const joinTexts = (signs: RecognisedText[]) => signs.map(({ text }) => text).join('')
  const words = joinTexts([...lines.slice(0, -1).flatMap((line) => line.characters), ...signs.slice(0, start)])
  if (!first || !/[\p{Script=Han}:：]$/u.test(words)) return
  const margin = (bottom - top) >> 2
  const [x, y] = [before ? (before.right + first.left) >> 1 : 0, Math.max(0, top - margin)]
  const part = { left: x, top: y, width: size.width - x, height: Math.min(size.height, bottom + margin) - y }
  const sum = await recogniseCalculation(photo, requester, part)
  // Give up if both recognitions found different numbers, or if the calculation may begin with the exercise's number.
  const isWhole = sum && numbersIn(sum) === numbersIn(joinTexts(signs.slice(start)))
  if (!isWhole || (!before && /^(\d+[./]\d|\(\d+\))/.test(sum))) return
  const solution = solve(words + sum)
  return solution && { text: words + formatSum(sum), solution }
}

/** Returns the recognised text, and the solution if it is certain. */
export async function solvePhoto(photo: string, requester: Requester): Promise<{ text: string; solution?: Solution }> {
  const { width, height } = await photoSize(photo, requester)
  const isScaled = (size: number, other: number) => Math.abs(size - other * SCALE) <= SCALE
  const sameSize = (regionsByUser.get(requester.me.id) ?? []).filter(
    ({ left, top, right, bottom }) => isScaled(width, right - left) && isScaled(height, bottom - top),
  )
  const regionsWith = (numbers: string) =>
    sameSize.filter((region) => numbersIn(region.text).endsWith(numbersIn(numbers)))
  const lines = await recogniseText(photo, requester, 'block')
  const text = textOf(lines)
  const sum = await recogniseCalculation(photo, requester)
  if (sum?.includes('=')) {
    // "3.5+2=" may be exercise 3 with "5+2=". The page from which this photo was cut may show which one it is.
    const regions = regionsWith(sum).length ? regionsWith(sum) : sameSize
    const isWhole = !/^\d+[./]\d/.test(sum) || (regions.length && regions.every(({ isClear }) => isClear))
    // In "(2)(2+8)", the first "(2)" may be the number of the exercise.
    const isClear = isWhole && !/^\(\d+\)/.test(sum) && !regions.some(({ isDoubtful }) => isDoubtful)
    const solution = isClear ? solveSum(sum) : undefined
    return { text: solution ? formatSum(sum) : text, solution }
  }
  const isSame = !sameSize.length || regionsWith(text).length
  const solution = isSame ? solveText(text) : undefined
  if (solution || !lines.length) return { text, solution }
  return (await solveAfterText(lines, photo, requester, { width, height })) ?? { text }
}

route('GET open/souti', async (call) => {
  const { text, solution } = await solvePhoto(photoAt(call.data.fileUrl), call)
  const question = plainHtml(text)
  const questions = solution
    ? [{ questionBody: question, answer: plainHtml(solution.answer), analysis: plainHtml(solution.analysis) }]
    : []
  return JSON.stringify({ data: { questions, originOcr: question, queryText: question } })
})

route('GET open/fanyi', async (call) => {
  const photo = photoAt(call.data.fileUrl)
  return JSON.stringify({ render_image: await translatePhoto(photo, call, String(call.data.to)) })
})
