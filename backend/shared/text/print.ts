import { mkdtemp, rm, symlink } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp, { type Region, type Sharp } from 'sharp'
import type { Line as ReadLine, Worker } from 'tesseract.js'
import { Refusal } from '../request/area'
import { unpack } from '../request/pictures'
import { helper, type Requester, turns } from '../request/turns'
import { fileAt } from '../request/uploads'
import { type Box, hasFaint, type Ink, inkOf, isLoose, rowsOf, signsOf } from './ink'

/** What was read at a place. */
export interface Print extends Box {
  text: string
}
export interface Line extends Print {
  signs: Print[]
}

/** What is on the picture: a whole page, or one block of text. */
type Kind = 'page' | 'block'
const CHINESE = 'chi_sim'
const ENGLISH = 'eng'
const [WHOLE_BLOCK, ONE_LINE] = ['6', '7']
/**
 * What is ink is told by the paper around it: one side of a photo is often darker than the print on the other. And what
 * the reader thinks of each picture is nothing for the backends' log.
 */
const QUIET = { thresholding_method: '2', debug_file: '/dev/null' }
/** Longer ones are texts. */
const MOST_DIGITS = 40
/** Larger photos are made smaller first, in pixels: small print can still be read then. */
const LONGEST_SIDE = 2400
/** Taller lines are misread; they are read again at the height that is read best, in pixels. */
const [TOO_TALL, WELL_READ] = [50, 45]
/** Below this a line of a whole page is a pattern or a shadow, in percent. */
const SURE = 40
/** The reader is never sure of these. */
const SUM = /\d\D*=/
/** Between two signs there is a blank when they are so far apart, in heights of the line. */
const BLANK = 0.28

/** A full page takes some seconds. */
const LONGEST = 15_000
/** Gives what is read on a picture. */
function reader(...codes: string[]) {
  const stop = (worker: Promise<Worker>) => void worker.then((worker) => worker.terminate()).catch(() => {})
  const use = helper(() => startReader(codes), stop, LONGEST)
  return async (picture: Buffer, wishes: object, output?: { blocks: true; text: false }) => {
    const found = await use(async (worker) => (await worker).recognize(picture, wishes, output)).catch(unreadable)
    return (found ?? unreadable()).data
  }
}
const [readBoth, readChinese, readEnglish] = [reader(CHINESE, ENGLISH), reader(CHINESE), reader(ENGLISH)]
const inTurn = turns()

async function startReader(codes: string[]): Promise<Worker> {
  const { createWorker } = await import('tesseract.js')
  const packages = createRequire(import.meta.url)
  // Each language comes in a package of its own, and the reader wants them in one folder.
  const langPath = await mkdtemp(join(tmpdir(), 'languages-'))
  for (const code of codes) {
    const name = `${code}.traineddata.gz`
    await symlink(packages.resolve(`@tesseract.js-data/${code}/4.0.0/${name}`), join(langPath, name))
  }
  // Failures reach whoever asked; without a handler of its own they would end the process, too.
  const worker = await createWorker(codes, 1, { langPath, cacheMethod: 'none', errorHandler() {} })
  await rm(langPath, { recursive: true })
  // It doesn't keep the process alive.
  ;(worker as unknown as { worker: { unref(): void } }).worker.unref()
  return worker
}

const HAN = /[\p{Script=Han}《》，。？！：；]/u
/** The text of signs in a row: the reader puts a blank between any two Chinese characters, and none after a number. */
export function textOf(signs: Print[], { top, bottom }: Box): string {
  const isApart = (at: number) => {
    const [before, sign] = [signs[at - 1], signs[at]]
    if (!before || (HAN.test(before.text) && HAN.test(sign.text))) return false
    return sign.left - before.right > (bottom - top) * BLANK
  }
  return signs.map((sign, at) => (isApart(at) ? ' ' : '') + sign.text).join('')
}

function lineOf({ words, bbox }: ReadLine): Line {
  const placed = (text: string, { x0, y0, x1, y1 }: ReadLine['bbox']) => ({
    text,
    left: x0,
    top: y0,
    right: x1,
    bottom: y1,
  })
  const signs = words.flatMap(({ symbols }) => symbols).map(({ text, bbox }) => placed(text, bbox))
  const place = placed('', bbox)
  return { ...place, text: textOf(signs, place), signs }
}

function unreadable(): never {
  throw new Refusal('图片无法识别')
}
const greyPhoto = async (address: string, requester: Requester) =>
  (await unpack({ file: fileAt(address), colours: 'b-w' }, requester)) ?? unreadable()
/** Large ones fill the memory: one is worked on at a time. */
const withPhoto = <T>(address: string, requester: Requester, work: (photo: Sharp) => Promise<T>) =>
  inTurn(requester, async () => work(await greyPhoto(address, requester)))
/** In pixels, as it is shown. */
export const sizeOfPhoto = async (address: string, requester: Requester) =>
  (await greyPhoto(address, requester)).metadata()
export const inkOfPhoto = (address: string, requester: Requester): Promise<Ink> => withPhoto(address, requester, inkOf)

/** The printed lines of an uploaded picture, from top to bottom, for someone of whom the caller knows that they may read it. */
export const readPrint = (address: string, requester: Requester, kind: Kind = 'page') =>
  withPhoto(address, requester, (photo) => printOn(photo, kind))
async function printOn(photo: Sharp, kind: Kind): Promise<Line[]> {
  const { width, height } = await photo.metadata()
  const read = (scale: number) => linesOf(photo.clone().resize(Math.ceil(width * scale)), kind)
  let scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  let lines = await read(scale)
  const heights = lines.map(({ top, bottom }) => bottom - top).sort((one, other) => one - other)
  const usual = heights[heights.length >> 1]
  if (usual > TOO_TALL) {
    scale *= WELL_READ / usual
    lines = await read(scale)
  }
  const inPhoto = ({ text, left, top, right, bottom }: Print): Print => {
    const [x0, y0, x1, y1] = [left, top, right, bottom].map((place) => Math.round(place / scale))
    return { text, left: x0, top: y0, right: x1, bottom: y1 }
  }
  return lines
    .map((line) => ({ ...inPhoto(line), signs: line.signs.map(inPhoto) }))
    .sort((one, other) => one.top - other.top)
}

async function linesOf(picture: Sharp, kind: Kind): Promise<Line[]> {
  const wishes: object = kind === 'page' ? QUIET : { ...QUIET, tessedit_pageseg_mode: WHOLE_BLOCK }
  const { blocks } = await readBoth(await picture.png().toBuffer(), wishes, { blocks: true, text: false })
  return (blocks ?? [])
    .flatMap(({ paragraphs }) => paragraphs.flatMap(({ lines }) => lines))
    .filter(({ confidence, text }) => kind !== 'page' || confidence > SURE || SUM.test(text))
    .map(lineOf)
}

/** All that isn't told by its shape alone. */
const DIGITS = '0123456789x/%[]'
const [TALL_DIGITS, LOW_DIGITS] = [64, 44]
/** In pixels; fractions are as high as two lines. What is much longer than high would fill the memory. */
const ROW = { width: 12_000, height: 140, fit: 'inside' } as const

/** Signs of a picture in one row, in even light, without those between them. */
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
 * A sum that fills a picture, or a part of it, with fractions as "(3/4)". Nothing when there is anything else, or any doubt:
 * shapes tell its signs and points, and several readings its digits.
 */
export const readSum = (address: string, requester: Requester, part?: Region) =>
  withPhoto(address, requester, (photo) => sumOn(part ? photo.extract(part) : photo))
async function sumOn(photo: Sharp): Promise<string | undefined> {
  const ink = await inkOf(photo.resize(ROW))
  const rows = rowsOf(ink).filter(([from, to]) => to - from > ink.height * 0.05)
  if (rows.length !== 1) return
  const line = { left: 0, right: ink.width, top: rows[0][0], bottom: rows[0][1] }
  const all = signsOf(ink, line)
  // "= ?" asks no more than "=".
  const signs = all.at(-1)?.isOdd && all.at(-2)?.shape === '=' ? all.slice(0, -1) : all
  if (signs.some(({ isOdd }) => isOdd) || isLoose(signs) || hasFaint(ink, all, line)) return
  const digits: (Box & { isLow?: boolean })[] = []
  const toRead = (boxes: Box[]) => '#'.repeat(digits.push(...boxes) && boxes.length)
  const form = signs.map((sign) => {
    if (!sign.fraction) return sign.shape ?? toRead([sign])
    const [above, below] = sign.fraction.map((part) => toRead(signsOf(ink, part)))
    return `(${above}/${below})`
  })
  if (!digits.length || digits.length > MOST_DIGITS) return
  const row = await inOneRow(ink, digits).png().toBuffer()
  const read = async (recognized: typeof readEnglish, height: number) => {
    const wishes = { ...QUIET, tessedit_pageseg_mode: ONE_LINE, tessedit_char_whitelist: DIGITS }
    const { text } = await recognized(await sharp(row).resize({ height }).png().toBuffer(), wishes)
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
