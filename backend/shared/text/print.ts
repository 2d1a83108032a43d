import { mkdtemp, rm, symlink } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp, { type Region, type Sharp } from 'sharp'
import type { Line as ReadLine, Worker } from 'tesseract.js'
import { Refusal } from '../request/area'
import { decodePicture } from '../request/pictures'
import { restartableWorker, type Requester, fairQueue } from '../request/queues'
import { filePathOf } from '../request/uploads'
import { type Box, hasFaint, type Ink, inkOf, isLoose, rowsOf, glyphsOf } from './ink'

export interface RecognisedText extends Box {
  text: string
}
export interface RecognisedLine extends RecognisedText {
  characters: RecognisedText[]
}

type Kind = 'page' | 'block'
const CHINESE = 'chi_sim'
const ENGLISH = 'eng'
const [WHOLE_BLOCK, ONE_LINE] = ['6', '7']
/**
 * Detects ink relative to the surrounding paper, as photos are lit unevenly. The second option turns off debug output.
 */
const QUIET = { thresholding_method: '2', debug_file: '/dev/null' }
/** Maximum number of digits in a calculation. Longer lines are text. */
const MAX_DIGITS = 40
/** Maximum width and height of a photo, in pixels. Larger ones are scaled down first. Small print stays readable. */
const LONGEST_SIDE = 2400
/**
 * In pixels. Lines higher than `TOO_TALL` are often misread, so the photo is scaled until they are as high as
 * `WELL_READ`.
 */
const [TOO_TALL, WELL_READ] = [50, 45]
/** Minimum confidence of a line on a whole page, in percent. Other lines are patterns or shadows. */
const MIN_CONFIDENCE = 40
/** Matches calculations, which are kept although their confidence is often low. */
const CALCULATION = /\d\D*=/
/** Minimum gap between two characters that counts as a space, relative to the height of the line. */
const MIN_SPACE = 0.28

/** Maximum time for one recognition, in ms. A full page takes some seconds. */
const TIMEOUT_MS = 15_000
function reader(...codes: string[]) {
  const use = restartableWorker(
    () => startReader(codes),
    (worker) => worker.terminate(),
    TIMEOUT_MS,
  )
  return async (picture: Buffer, options: object, output?: { blocks: true; text: false }) => {
    const found = await use((worker) => worker.recognize(picture, options, output)).catch(unreadable)
    return (found ?? unreadable()).data
  }
}
const [readBoth, readChinese, readEnglish] = [reader(CHINESE, ENGLISH), reader(CHINESE), reader(ENGLISH)]
const enqueue = fairQueue()

async function startReader(codes: string[]): Promise<Worker> {
  const { createWorker } = await import('tesseract.js')
  const packages = createRequire(import.meta.url)
  // The languages are in separate packages, but the recogniser expects them in one folder.
  const langPath = await mkdtemp(join(tmpdir(), 'languages-'))
  for (const code of codes) {
    const name = `${code}.traineddata.gz`
    await symlink(packages.resolve(`@tesseract.js-data/${code}/4.0.0/${name}`), join(langPath, name))
  }
  // Errors are returned to the caller. Without its own handler, they would also end the process.
  const worker = await createWorker(codes, 1, { langPath, cacheMethod: 'none', errorHandler() {} })
  await rm(langPath, { recursive: true })
  // Let the process exit although the worker is still running.
  ;(worker as unknown as { worker: { unref(): void } }).worker.unref()
  return worker
}

const HAN = /[\p{Script=Han}《》，。？！：；]/u
/** Joins characters into a text. Adds spaces where the gaps are wide, as text recognition often gets them wrong. */
export function textOf(characters: RecognisedText[], { top, bottom }: Box): string {
  const isApart = (at: number) => {
    const [before, character] = [characters[at - 1], characters[at]]
    if (!before || (HAN.test(before.text) && HAN.test(character.text))) return false
    return character.left - before.right > (bottom - top) * MIN_SPACE
  }
  return characters.map((character, at) => (isApart(at) ? ' ' : '') + character.text).join('')
}

function lineOf({ words, bbox }: ReadLine): RecognisedLine {
  const placed = (text: string, { x0, y0, x1, y1 }: ReadLine['bbox']) => ({
    text,
    left: x0,
    top: y0,
    right: x1,
    bottom: y1,
  })
  const characters = words.flatMap(({ symbols }) => symbols).map(({ text, bbox }) => placed(text, bbox))
  const place = placed('', bbox)
  return { ...place, text: textOf(characters, place), characters }
}

function unreadable(): never {
  throw new Refusal('图片无法识别')
}
const greyPhoto = async (address: string, requester: Requester) =>
  (await decodePicture({ file: filePathOf(address), colours: 'b-w' }, requester)) ?? unreadable()
/** Runs `work` with an uploaded photo. Handles one photo at a time, as large ones need much memory. */
const withPhoto = <T>(address: string, requester: Requester, work: (photo: Sharp) => Promise<T>) =>
  enqueue(requester, async () => work(await greyPhoto(address, requester)))
export const photoSize = async (address: string, requester: Requester) =>
  (await greyPhoto(address, requester)).metadata()
export const photoInk = (address: string, requester: Requester): Promise<Ink> => withPhoto(address, requester, inkOf)

/** Returns the lines of text on an uploaded picture, from top to bottom. Doesn't check who may read the picture. */
export const recogniseText = (address: string, requester: Requester, kind: Kind = 'page') =>
  withPhoto(address, requester, (photo) => printOn(photo, kind))
async function printOn(photo: Sharp, kind: Kind): Promise<RecognisedLine[]> {
  const { width, height } = await photo.metadata()
  const read = (scale: number) => linesOf(photo.clone().resize(Math.ceil(width * scale)), kind)
  let scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  let lines = await read(scale)
  const heights = lines.map(({ top, bottom }) => bottom - top).sort((a, b) => a - b)
  const usual = heights[heights.length >> 1]
  if (usual > TOO_TALL) {
    scale *= WELL_READ / usual
    lines = await read(scale)
  }
  const inPhoto = ({ text, left, top, right, bottom }: RecognisedText): RecognisedText => {
    const [x0, y0, x1, y1] = [left, top, right, bottom].map((place) => Math.round(place / scale))
    return { text, left: x0, top: y0, right: x1, bottom: y1 }
  }
  return lines
    .map((line) => ({ ...inPhoto(line), characters: line.characters.map(inPhoto) }))
    .sort((a, b) => a.top - b.top)
}

async function linesOf(picture: Sharp, kind: Kind): Promise<RecognisedLine[]> {
  const options: object = kind === 'page' ? QUIET : { ...QUIET, tessedit_pageseg_mode: WHOLE_BLOCK }
  const { blocks } = await readBoth(await picture.png().toBuffer(), options, { blocks: true, text: false })
  return (blocks ?? [])
    .flatMap(({ paragraphs }) => paragraphs.flatMap(({ lines }) => lines))
    .filter(({ confidence, text }) => kind !== 'page' || confidence > MIN_CONFIDENCE || CALCULATION.test(text))
    .map(lineOf)
}

/** Characters that text recognition may return for calculations. Other signs are recognised by their shape. */
const DIGITS = '0123456789x/%[]'
const [TALL_DIGITS, LOW_DIGITS] = [64, 44]
/** Maximum size to which a picture with a calculation is scaled, in pixels. */
const ROW = { width: 12_000, height: 140, fit: 'inside' } as const

/** Draws the characters in `boxes` side by side, so that they can be read as one line. */
function inOneRow(ink: Ink, boxes: Box[]): Sharp {
  const tall = Math.max(...boxes.map(({ top, bottom }) => bottom - top))
  const [gap, edge] = [Math.round(tall * 0.12), Math.round(tall * 0.4)]
  const width = boxes.reduce((sum, { left, right }) => sum + right - left + gap, 2 * edge)
  const height = tall + 2 * edge
  const row = Buffer.alloc(width * height, 255)
  let start = edge
  for (const { left, right, top, bottom } of boxes) {
    for (let y = top - 1; y <= bottom; y++) {
      for (let x = left - 1; x <= right; x++) {
        row[(edge + tall - bottom + y) * width + start + x - left] = Math.round(255 * ink.light(x, y))
      }
    }
    start += right - left + gap
  }
  return sharp(row, { raw: { width, height, channels: 1 } })
}

/**
 * Reads a calculation from a picture or a part of it, with fractions as "(3/4)". Returns `undefined` in case of doubt.
 */
export const recogniseCalculation = (address: string, requester: Requester, part?: Region) =>
  withPhoto(address, requester, (photo) => sumOn(part ? photo.extract(part) : photo))
async function sumOn(photo: Sharp): Promise<string | undefined> {
  const ink = await inkOf(photo.resize(ROW))
  const rows = rowsOf(ink).filter(([from, to]) => to - from > ink.height * 0.05)
  if (rows.length !== 1) return
  const line = { left: 0, right: ink.width, top: rows[0][0], bottom: rows[0][1] }
  const all = glyphsOf(ink, line)
  // Ignore a question mark after the "=".
  const characters = all.at(-1)?.isOdd && all.at(-2)?.shape === '=' ? all.slice(0, -1) : all
  if (characters.some(({ isOdd }) => isOdd) || isLoose(characters) || hasFaint(ink, all, line)) return
  const digits: (Box & { isLow?: boolean })[] = []
  const toRead = (boxes: Box[]) => '#'.repeat(digits.push(...boxes) && boxes.length)
  const form = characters.map((character) => {
    if (!character.fraction) return character.shape ?? toRead([character])
    const [above, below] = character.fraction.map((part) => toRead(glyphsOf(ink, part)))
    return `(${above}/${below})`
  })
  if (!digits.length || digits.length > MAX_DIGITS) return
  const row = await inOneRow(ink, digits).png().toBuffer()
  const read = async (recognized: typeof readEnglish, height: number) => {
    const options = { ...QUIET, tessedit_pageseg_mode: ONE_LINE, tessedit_char_whitelist: DIGITS }
    const { text } = await recognized(await sharp(row).resize({ height }).png().toBuffer(), options)
    return text.replace(/\s/g, '')
  }
  const readings = [
    await read(readEnglish, TALL_DIGITS),
    await read(readEnglish, LOW_DIGITS),
    await read(readChinese, TALL_DIGITS),
  ].filter((text) => text.length === digits.length)
  if (readings.length < 2 || new Set(readings).size > 1) return
  if (digits.some(({ isLow }, at) => isLow && readings[0][at] !== 'x')) return
  let at = 0
  return form.join('').replace(/#/g, () => readings[0][at++])
}
