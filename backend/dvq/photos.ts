import { statSync } from 'node:fs'
import { beforeTimeout } from '../assistant/local-model'
import { area, Refusal } from '../shared/request/area'
import type { Requester } from '../shared/request/queues'
import { filePathOf } from '../shared/request/uploads'
import { expiringMap } from '../shared/store/expiring-map'
import { plainHtml } from '../shared/text/html'
import { recogniseText } from '../shared/text/print'
import { CERTAIN, hasCertainNumbers } from '../shared/text/recognised'
import { solveSum, solveText, type Solution } from './answers'
import { type Exercise, exercisesOn, withoutNumber } from './answers/regions'
import { solveByModel } from './model-answers'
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

/** Exercises on the photos of the last hours, by user id. Newest first. */
const exercisesByUser = expiringMap<Exercise[]>(12 * 3600_000)
/** Maximum number of exercises that are remembered for a user. */
const MAX_EXERCISES = 500

route('GET open/qietu', async (call) => {
  const exercises = exercisesOn(await recogniseText(photoAt(call.data.fileUrl), call))
  const earlier = exercisesByUser.get(call.me.id) ?? []
  exercisesByUser.set(call.me.id, [...exercises, ...earlier].slice(0, MAX_EXERCISES))
  // The four corners of each exercise, clockwise from the top left.
  const corners = exercises.map(({ left, top, right, bottom }) => [left, top, right, top, right, bottom, left, bottom])
  return JSON.stringify({ Result: { regions: corners.map((numbers) => ({ boundingBox: numbers.join() })) } })
})

/** The app enlarges the exercises that it cuts out of a page. */
const SCALE = 2
/** Normalises a text, so that two readings of it can be compared. */
const comparable = (text: string) =>
  text
    .replace(/^\s*[◎①-⑳]/, '')
    .normalize('NFKC')
    .toLowerCase()
    .replace(/×/g, 'x')
    .replace(/[一—–−]/g, '-')
    .replace(/[^\p{L}\p{N}□○�+\-÷=()./%<>]/gu, '')
    // The left part of a Chinese character can look like one of its own.
    .replace(/�(?=\p{Script=Han})/gu, '')
/** Whether two normalised texts differ at most in one Chinese character. */
function areSimilar(one: string, other: string): boolean {
  const others = [...other]
  const differing = [...one].filter((character, index) => character !== others[index])
  return [...one].length === others.length && differing.length <= 1 && /^\p{Script=Han}?$/u.test(differing.join(''))
}
/** Formats a calculation like a textbook: "3x + 5 = 20". */
const formatSum = (sum: string) =>
  sum
    .replace(/\s/g, '')
    .replace(/(?<=[^-+×÷=(])[-+×÷=]/g, ' $& ')
    .replaceAll('-', '−')
    .trim()

interface SolvedPhoto {
  text: string
  solution?: Solution
  /** The text without the exercise's number, or empty if a misread number could lead a language model astray. */
  question: string
}
const WORDS = /\p{Script=Han}{2}|[a-z]{3}/iu
/** Returns the recognised text, and the solution if it is certain. */
export async function solvePhoto(photo: string, requester: Requester): Promise<SolvedPhoto> {
  const { lines, width, height } = await recogniseText(photo, requester)
  const text = lines.map(({ text }) => text).join('\n')
  const isCertain = lines.every(({ characters }) => characters.every(({ certainty }) => certainty >= CERTAIN))
  const isScaled = (size: number, other: number) => Math.abs(size - other * SCALE) <= SCALE
  // The page from which this photo was cut may show whether "3.5+2=" is exercise 3.
  const sameSize = (exercisesByUser.get(requester.me.id) ?? []).filter(
    ({ left, top, right, bottom }) => isScaled(width, right - left) && isScaled(height, bottom - top),
  )
  const equal = sameSize.filter((exercise) => comparable(exercise.text) === comparable(text))
  const isMisread = !equal.length && !isCertain
  const same = isMisread
    ? sameSize.filter((exercise) => areSimilar(comparable(exercise.text), comparable(text)))
    : equal
  const { question, isUnsure } = withoutNumber(text)
  const [exercise = { question, isDoubtful: isUnsure || sameSize.length > 0, isCertain }] = same
  const isClear = same.every(({ question, isDoubtful }) => question === exercise.question && !isDoubtful)
  const canCalculate = isClear && !exercise.isDoubtful && (isCertain || exercise.isCertain)
  const sum = canCalculate ? solveSum(exercise.question) : undefined
  if (sum) return { text: formatSum(exercise.question), solution: sum, question: exercise.question }
  const isReliable = WORDS.test(text) ? !exercise.isDoubtful && lines.every(hasCertainNumbers) : canCalculate
  return { text, solution: solveText(exercise.question), question: isReliable ? exercise.question : '' }
}

route('GET open/souti', async (call) => {
  const timeout = beforeTimeout(call.context.req.raw.signal)
  const { text, solution: known, question: exercise } = await solvePhoto(photoAt(call.data.fileUrl), call)
  const solution = known ?? (await solveByModel(exercise, timeout))
  const question = plainHtml(text)
  const questions = solution
    ? [{ questionBody: question, answer: plainHtml(solution.answer), analysis: plainHtml(solution.analysis) }]
    : []
  return JSON.stringify({ data: { questions, originOcr: question, queryText: question } })
})

route('GET open/fanyi', async (call) => {
  const photo = photoAt(call.data.fileUrl)
  const signal = beforeTimeout(call.context.req.raw.signal)
  return JSON.stringify(await translatePhoto(photo, call, { to: String(call.data.to), signal }))
})
