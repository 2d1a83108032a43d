import { type ChildProcess, fork } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import sharp, { type ResizeOptions, type Sharp } from 'sharp'
import { Refusal } from './refusal'
import { restartableWorker, type Requester, fairQueue } from './queues'

/** Maximum time for a picture, in ms. A large photo takes a second. */
const TIMEOUT_MS = 10_000
const withDecoder = restartableWorker(
  () => {
    const child = fork(join(import.meta.dirname, 'drawing.mjs'), { execArgv: [], serialization: 'advanced' })
    // `decode` handles errors. Without a listener, they would end the backends.
    child.on('error', () => {})
    // Let the backends exit although this process is still running.
    child.unref()
    child.channel!.unref()
    return child
  },
  (child) => child.connected && child.disconnect(),
  TIMEOUT_MS,
)
const enqueue = fairQueue()

interface Job {
  file: string
  colours: 'srgb' | 'b-w'
  size?: ResizeOptions
}
/** Sends a job to the process and returns the reply. Rejects if the process ends first. */
async function decode(child: ChildProcess, job: Job) {
  const replied = new AbortController()
  const ended = once(child, 'exit', replied).then(() => Promise.reject(new Error('The image process has ended')))
  try {
    child.send(job)
    const [drawn] = await Promise.race([once(child, 'message', replied), ended])
    return drawn
  } finally {
    replied.abort()
  }
}

/**
 * Decodes an untrusted picture. Returns `undefined` if it isn't a picture, is too large or takes too long. `ownerId` is
 * the user who has uploaded it.
 */
export const decodePicture = (job: Job, requester: Requester, ownerId?: string): Promise<Sharp | undefined> =>
  enqueue(
    requester,
    async () => {
      const drawn = await withDecoder((child) => decode(child, job))
        .catch(() => withDecoder((child) => decode(child, job)))
        .catch(() => {
          throw new Refusal('图片处理失败，请稍后重试')
        })
      if (!drawn) return
      const { pixels, ...raw } = drawn
      return sharp(pixels, { raw })
    },
    ownerId,
  )
