import { join } from 'node:path'
import { Refusal } from '../request/area'
import { decodePicture } from '../request/pictures'
import { processFor } from '../request/processes'
import { type Requester, fairQueue } from '../request/queues'
import { filePathOf } from '../request/uploads'
import { isSideways, type RecognisedLine } from './recognised'

/** Maximum time for a photo, in ms. The first one takes longer, as the models are loaded. */
const TIMEOUT_MS = 45_000
const read = processFor<{ pixels: Buffer; width: number; height: number }, RecognisedLine[] | null>(
  join(import.meta.dirname, 'reader/index.mts'),
  TIMEOUT_MS,
)
const enqueue = fairQueue()

/** Maximum width and height of a photo, in pixels. Larger ones are scaled down first. Small print stays readable. */
const LONGEST_SIDE = 2400

interface RecognisedPhoto {
  lines: RecognisedLine[]
  width: number
  height: number
}
/**
 * Returns the lines of text on an uploaded picture, from top to bottom, and its size. Doesn't check who may read the
 * picture. The picture is first turned by `turn`, in degrees, and scaled down to `longestSide`, in pixels.
 */
export const recogniseText = (
  address: string,
  requester: Requester,
  { turn = 0, longestSide = LONGEST_SIDE } = {},
): Promise<RecognisedPhoto> =>
  // Handles one photo at a time, as large ones need much memory.
  enqueue(requester, async () => {
    const photo = await decodePicture({ file: filePathOf(address), colours: 'b-w' }, requester)
    if (!photo) throw new Refusal('图片无法识别')
    const { width, height } = await photo.metadata()
    const size = { width: longestSide, height: longestSide, fit: 'inside', withoutEnlargement: true } as const
    const upright = photo.resize(size).rotate(turn).toColourspace('b-w').raw()
    const { data: pixels, info } = await upright.toBuffer({ resolveWithObject: true })
    const lines = await read({ pixels, width: info.width, height: info.height }).catch(() => null)
    if (!lines) throw new Refusal('图片无法识别')
    const scale = Math.max(width, height) / Math.max(info.width, info.height)
    const inPhoto = <Place extends { left: number; right: number }>({ left, right, ...rest }: Place) => ({
      ...rest,
      left: Math.round(left * scale),
      right: Math.round(right * scale),
    })
    return {
      width: Math.round(info.width * scale),
      height: Math.round(info.height * scale),
      lines: lines.map((line) => ({
        ...inPhoto(line),
        top: Math.round(line.top * scale),
        bottom: Math.round(line.bottom * scale),
        characters: line.characters.map(inPhoto),
      })),
    }
  })

export interface UprightPhoto extends RecognisedPhoto {
  /** Angle by which the photo was turned, in degrees. */
  turn: number
}
/** Mean certainty of all characters. */
function certaintyOf({ lines }: RecognisedPhoto): number {
  const characters = lines.flatMap(({ characters }) => characters)
  return characters.reduce((sum, { certainty }) => sum + certainty, 0) / (characters.length || 1)
}
/** Minimum mean certainty of a photo that isn't upside down. */
const UPRIGHT = 0.96
/**
 * Reads a recognised photo again if it lies on its side or may be upside down. `knownTurn` is the angle by which it has
 * to be turned, in degrees. Without it, the most certain reading is returned.
 */
export async function readUpright(
  photo: RecognisedPhoto,
  address: string,
  requester: Requester,
  knownTurn?: number,
): Promise<UprightPhoto> {
  const turned = async (turn: number): Promise<UprightPhoto> => ({
    ...(turn ? await recogniseText(address, requester, { turn }) : photo),
    turn,
  })
  if (knownTurn !== undefined) return turned(knownTurn)
  const isOnSide = isSideways(photo.lines)
  const first = await turned(isOnSide ? 90 : 0)
  if (!isOnSide && certaintyOf(first) >= UPRIGHT) return first
  const second = await (isOnSide ? turned(270) : turned(180).catch(() => first))
  return certaintyOf(second) > certaintyOf(first) ? second : first
}
