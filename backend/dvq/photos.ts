import { statSync } from 'node:fs'
import { beforeTimeout } from '../assistant/local-model'
import { area, Refusal } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import type { Requester } from '../shared/request/queues'
import { filePathOf } from '../shared/request/uploads'
import { expiringMap } from '../shared/store/expiring-map'
import { plainHtml } from '../shared/text/html'
import { readUpright, recogniseText, type UprightPhoto } from '../shared/text/print'
import { type Box, CERTAIN, hasCertainNumbers } from '../shared/text/recognised'
import { solveSum, solveText, type Solution } from './answers'
import { type Exercise, exercisesOn, isAtEdge, mayHaveCircle, withoutNumber, WORDS } from './answers/regions'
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

const REMEMBERED_MS = 12 * 3600_000
/** An exercise with its place on the original photo. `turn` is the angle by which that has to be turned, in degrees. */
type ExerciseOnPhoto = Exercise & { turn: number }
/** Exercises on a user's last photos, by user id. Newest photo first. */
const pagesByUser = expiringMap<ExerciseOnPhoto[][]>(REMEMBERED_MS)
/** Maximum number of photos that are remembered for a user. */
const MAX_PAGES = 20
/** Indexes of exercises that the app has cut out of a page, by the picture's path. */
const questionIndexes = expiringMap<number>(REMEMBERED_MS)
export const rememberQuestionIndex = (picture: string, index: string) => questionIndexes.set(picture, Number(index))

/** Converts a place on a turned photo to the original one. */
function turnBack({ left, top, right, bottom }: Box, { turn, width, height }: UprightPhoto): Box {
  if (turn === 90) return { left: top, top: width - right, right: bottom, bottom: width - left }
  if (turn === 180) return { left: width - right, top: height - bottom, right: width - left, bottom: height - top }
  if (turn === 270) return { left: height - bottom, top: left, right: height - top, bottom: right }
  return { left, top, right, bottom }
}

route('GET open/qietu', async (call) => {
  const address = photoAt(call.data.fileUrl)
  const photo = await readUpright(await recogniseText(address, call), address, call)
  const exercises = exercisesOn(photo).map((exercise) => ({
    ...exercise,
    ...turnBack(exercise, photo),
    turn: photo.turn,
  }))
  const earlier = pagesByUser.get(call.me.id) ?? []
  pagesByUser.set(call.me.id, [exercises, ...earlier].slice(0, MAX_PAGES))
  // The four corners of each exercise, clockwise from the top left.
  const corners = exercises.map(({ left, top, right, bottom }) => [left, top, right, top, right, bottom, left, bottom])
  return JSON.stringify({ Result: { regions: corners.map((numbers) => ({ boundingBox: numbers.join() })) } })
})

/** The app enlarges the exercises that it cuts out of a page. */
const SCALE = 2
/** Returns the exercise on the user's last photos from which a picture of this size was cut out. */
function exerciseOf(
  picture: string,
  { width, height }: { width: number; height: number },
  me: Person,
): ExerciseOnPhoto | undefined {
  const index = questionIndexes.get(picture)
  if (index === undefined) return
  const isScaled = (side: number, other: number) => Math.abs(side - other * SCALE) <= SCALE
  return (pagesByUser.get(me.id) ?? [])
    .flatMap((page) => page[index] ?? [])
    .find(({ left, top, right, bottom }) => isScaled(width, right - left) && isScaled(height, bottom - top))
}
/** Formats a calculation like a textbook: "3x + 5 = 20". */
const formatSum = (sum: string) =>
  sum
    .replace(/\s/g, '')
    .replace(/(?<=[^-+×÷=(])[-+×÷=]/g, ' $& ')
    .replaceAll('-', '−')
    .trim()

/** Whether the "x" in a text such as "40+29=70x" may be a teacher's cross behind a pupil's answer. */
function mayHaveCross(text: string): boolean {
  const [left, right = ''] = text.split(/[=＝]/)
  return /[\d)）]\s*x\s*$/i.test(right) && Boolean(solveSum(left))
}

interface SolvedPhoto {
  text: string
  solution?: Solution
  /** The text without the exercise's number, or empty if a misread number could lead a language model astray. */
  question: string
}
/** Returns the recognised text, and the solution if it is certain. */
export async function solvePhoto(picture: string, requester: Requester): Promise<SolvedPhoto> {
  const photo = await recogniseText(picture, requester)
  const exercise = exerciseOf(picture, photo, requester.me)
  const upright = await readUpright(photo, picture, requester, exercise?.turn)
  const { lines } = upright
  const text = lines
    .map(({ text }) => text)
    .join('\n')
    // The left part of a Chinese character can look like one of its own.
    .replace(/�(?=\p{Script=Han})/gu, '')
  const isCertain = lines.every(({ characters }) => characters.every(({ certainty }) => certainty >= CERTAIN))
  const { question: rest, isUnsure } = withoutNumber(text)
  // The page shows whether "3.5+2=" is exercise 3.
  const question = exercise && exercise.question === exercise.text ? text : rest
  const isDoubtful = (exercise?.isDoubtful ?? isUnsure) || lines.some(mayHaveCircle) || mayHaveCross(question)
  const sum = isDoubtful ? undefined : solveSum(question)
  // The page was read, too. Both readings have to lead to the same answer.
  const sumOnPage = exercise ? solveSum(exercise.question) : sum
  // The edges of an exercise that was cut out of a page aren't those of the photo.
  const isSumCertain = exercise
    ? isCertain || exercise.isCertain
    : isCertain && !lines.some((line) => isAtEdge(line, upright))
  if (sum && isSumCertain && sumOnPage?.answer === sum.answer)
    return { text: formatSum(question), solution: sum, question }
  const isReliable =
    !isDoubtful && (WORDS.test(text) ? lines.every(hasCertainNumbers) : isCertain && !sum && !sumOnPage)
  const solution = solveText(question) ?? (exercise && solveText(exercise.question))
  return { text, solution, question: isReliable ? question : '' }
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
