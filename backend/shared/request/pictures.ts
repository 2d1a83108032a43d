import { join } from 'node:path'
import sharp, { type ResizeOptions, type Sharp } from 'sharp'
import { processFor } from './processes'
import { type Requester, fairQueue } from './queues'
import { Refusal } from './refusal'

interface Job {
  file: string
  colours: 'srgb' | 'b-w'
  size?: ResizeOptions
}
interface Decoded {
  pixels: Uint8Array
  width: number
  height: number
  channels: 1 | 3
}
/** Maximum time for a picture, in ms. A large photo takes a second. */
const TIMEOUT_MS = 10_000
const decode = processFor<Job, Decoded | null>(join(import.meta.dirname, 'drawing.mjs'), TIMEOUT_MS)
const enqueue = fairQueue()

/**
 * Decodes an untrusted picture. Returns `undefined` if it isn't a picture, is too large or takes too long. `ownerId` is
 * the user who has uploaded it.
 */
export const decodePicture = (job: Job, requester: Requester, ownerId?: string): Promise<Sharp | undefined> =>
  enqueue(
    requester,
    async () => {
      const decoded = await decode(job).catch(() => {
        throw new Refusal('图片处理失败，请稍后重试')
      })
      if (!decoded) return
      const { pixels, ...raw } = decoded
      return sharp(pixels, { raw })
    },
    ownerId,
  )
