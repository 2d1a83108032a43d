import { type ChildProcess, fork } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import sharp, { type ResizeOptions, type Sharp } from 'sharp'
import { Refusal } from './refusal'
import { restartableWorker, type Requester, fairQueue } from './queues'

/** Maximum time for a picture, in ms. A large photo takes a second. */
const LONGEST = 10_000
const withProcess = restartableWorker(
  () => {
    const drawing = fork(join(import.meta.dirname, 'drawing.mjs'), { execArgv: [], serialization: 'advanced' })
    // `draw` handles errors. Without a listener, they would end the backends.
    drawing.on('error', () => {})
    // Let the backends exit although this process is still running.
    drawing.unref()
    drawing.channel!.unref()
    return drawing
  },
  (drawing) => drawing.connected && drawing.disconnect(),
  LONGEST,
)
const inTurn = fairQueue()

interface Job {
  file: string
  colours: 'srgb' | 'b-w'
  /** The target size. */
  size?: ResizeOptions
}
/** Sends a job to the process and returns the reply. Rejects if the process ends first. */
async function draw(drawing: ChildProcess, job: Job) {
  const replied = new AbortController()
  const ended = once(drawing, 'exit', replied).then(() => Promise.reject(new Error('The image process has ended')))
  try {
    drawing.send(job)
    const [drawn] = await Promise.race([once(drawing, 'message', replied), ended])
    return drawn
  } finally {
    replied.abort()
  }
}

/**
 * Returns the pixels of an untrusted picture, or `undefined` if it isn't a picture, is too large or takes too long.
 * Throws a refusal if it fails for another reason. `ownerId` is the user who has uploaded it, as in `turns`.
 */
export const decodePicture = (job: Job, requester: Requester, ownerId?: string): Promise<Sharp | undefined> =>
  inTurn(
    requester,
    async () => {
      const drawn = await withProcess((drawing) => draw(drawing, job))
        .catch(() => withProcess((drawing) => draw(drawing, job)))
        .catch(() => {
          throw new Refusal('图片处理失败，请稍后重试')
        })
      if (!drawn) return
      const { pixels, ...raw } = drawn
      return sharp(pixels, { raw })
    },
    ownerId,
  )
