import { mkdtemp, rm, symlink } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import sharp from 'sharp'
import type { Line as ReadLine, Symbol as Sign, Worker } from 'tesseract.js'
import { Refusal } from '../request/area'
import { divisionSigns } from './division-signs'
import { fileAt } from '../request/uploads'

export interface Line {
  text: string
  left: number
  top: number
  right: number
  bottom: number
}

/** What is on the picture: a whole page, one block of text, or a sum, whose signs look like Chinese characters. */
type Kind = 'page' | 'block' | 'sum'
const languages: Record<Kind, string[]> = { page: ['chi_sim', 'eng'], block: ['chi_sim', 'eng'], sum: ['eng'] }
const WHOLE_BLOCK = '6'
/** What is ink is told by the paper around it: one side of a photo is often darker than the print on the other. */
const BY_SURROUNDINGS = '2'
/** Larger photos are made smaller first, in pixels: small print can still be read then. */
const LONGEST_SIDE = 2400
/** Taller lines are misread; they are read again at the height that is read best, in pixels. */
const [TOO_TALL, WELL_READ] = [50, 45]
/** Below this a line of a whole page is a pattern or a shadow, in percent. */
const SURE = 40
/** Between two signs there is a blank when they are so far apart, in heights of the line. */
const BLANK = 0.28

/** A reader takes some hundred megabytes: who has nothing to read for so long goes, in ms. */
const IDLE = 120_000
const readers = new Map<string, { reader: Promise<Worker>; end: ReturnType<typeof setTimeout> }>()
function readerOf(codes: string[]): Promise<Worker> {
  const name = codes.join()
  const known = readers.get(name)
  clearTimeout(known?.end)
  const reader = known?.reader ?? startReader(codes)
  const end = setTimeout(() => {
    readers.delete(name)
    void reader.then((worker) => worker.terminate())
  }, IDLE)
  end.unref()
  readers.set(name, { reader, end })
  // One that didn't start is tried anew by the next who asks.
  reader.catch(() => {
    clearTimeout(end)
    readers.delete(name)
  })
  return reader
}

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
/** The reader itself puts a blank between any two Chinese characters, and none after the number of an exercise. */
function lineOf({ words, bbox }: ReadLine, picture?: Buffer): Line {
  const place = { left: bbox.x0, top: bbox.y0, right: bbox.x1, bottom: bbox.y1 }
  const signs = words.flatMap(({ symbols }) => symbols)
  const height = bbox.y1 - bbox.y0
  for (const middle of picture ? divisionSigns(picture, place) : []) {
    const far = ({ bbox: { x0, x1 } }: Sign) => Math.abs((x0 + x1) / 2 - middle)
    const [nearest] = signs.filter(({ text }) => !/[\d.()]/.test(text)).sort((one, other) => far(one) - far(other))
    if (nearest) nearest.text = '÷'
  }
  const isApart = (at: number) => {
    const [before, sign] = [signs[at - 1], signs[at]]
    if (!before || (HAN.test(before.text) && HAN.test(sign.text))) return false
    return sign.bbox.x0 - before.bbox.x1 > height * BLANK
  }
  const text = signs.map((sign, at) => (isApart(at) ? ' ' : '') + sign.text).join('')
  return { text, ...place }
}

const unreadable = () => {
  throw new Refusal('图片无法识别')
}
/** Phones save a photo as the camera was held, and note which side is up. Small faults in a file don't matter. */
const photoIn = (file: string) => sharp(file, { autoOrient: true, failOn: 'none' })

/** The printed lines of an uploaded picture, from top to bottom. The caller knows that it may be read. */
export async function readPrint(address: string, kind: Kind = 'page'): Promise<Line[]> {
  const file = fileAt(address)
  const { width, height } = (await photoIn(file).metadata().catch(unreadable)).autoOrient
  const read = (scale: number) => linesOf(file, Math.ceil(width * scale), kind)
  let scale = Math.min(1, LONGEST_SIDE / Math.max(width, height))
  let lines = await read(scale)
  const heights = lines.map(({ top, bottom }) => bottom - top).sort((one, other) => one - other)
  const usual = heights[heights.length >> 1]
  if (usual > TOO_TALL) {
    scale *= WELL_READ / usual
    lines = await read(scale)
  }
  const inPhoto = (place: number) => Math.round(place / scale)
  return lines
    .map(({ text, left, top, right, bottom }) => ({
      text,
      left: inPhoto(left),
      top: inPhoto(top),
      right: inPhoto(right),
      bottom: inPhoto(bottom),
    }))
    .sort((one, other) => one.top - other.top)
}

/** The lines of a picture that is drawn so wide, in the pixels of that drawing. */
async function linesOf(file: string, width: number, kind: Kind): Promise<Line[]> {
  const drawn = await photoIn(file).resize(width).greyscale().png().toBuffer().catch(unreadable)
  // What the reader thinks of each picture is nothing for the backends' log.
  const quiet = { debug_file: '/dev/null', thresholding_method: BY_SURROUNDINGS }
  const wishes: object = kind === 'page' ? quiet : { ...quiet, tessedit_pageseg_mode: WHOLE_BLOCK }
  const reader = await readerOf(languages[kind])
  const { data } = await reader
    .recognize(drawn, wishes, { blocks: true, text: false, imageBinary: kind !== 'page' })
    .catch(unreadable)
  const picture = data.imageBinary ? Buffer.from(data.imageBinary.split(',')[1], 'base64') : undefined
  return (data.blocks ?? [])
    .flatMap(({ paragraphs }) => paragraphs.flatMap(({ lines }) => lines))
    .filter(({ confidence }) => kind !== 'page' || confidence > SURE)
    .map((line) => lineOf(line, picture))
}
