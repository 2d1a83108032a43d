import sharp, { type Sharp, type SharpOptions } from 'sharp'
import type { Person } from './people'

const queues = new Map<string, Promise<unknown>>()
/** Whoever comes to a queue begins when all before them are done. */
export function queued<T>(name: string, work: () => Promise<T>): Promise<T> {
  const turn = (queues.get(name) ?? Promise.resolve()).then(work, work)
  const end = () => void (queues.get(name) === turn && queues.delete(name))
  queues.set(name, turn)
  turn.then(end, end)
  return turn
}
/** Whoever has many pictures looked at waits for their own, and others for one of them. */
export const inTurn = <T>({ id }: Person, work: () => Promise<T>) => queued(id, work)

/** Ten times what the app sends. A small file can hold more than the memory does. */
const MOST_PIXELS = 50_000_000

/**
 * Draws a picture that somebody may have made to do harm; one that is too large fails like one that is none. One is drawn
 * at a time: the same few threads read the files that everyone waits for.
 */
export const unpack = <T>(file: string, draw: (picture: Sharp) => Promise<T>, options?: SharpOptions) =>
  queued('', () => draw(sharp(file, { ...options, limitInputPixels: MOST_PIXELS })))
