import { fork } from 'node:child_process'
import { once } from 'node:events'
import { join } from 'node:path'
import sharp, { type ResizeOptions, type Sharp } from 'sharp'
import type { Person } from './people'
import { helper, turns } from './turns'

/** A large photo takes a second. */
const LONGEST = 10_000
const draw = helper(
  () => {
    const drawing = fork(join(import.meta.dirname, 'drawing.mjs'), { execArgv: [], serialization: 'advanced' })
    // Whoever waits for it hears of them.
    drawing.on('error', () => {})
    // It doesn't keep the backends alive.
    drawing.unref()
    drawing.channel!.unref()
    return drawing
  },
  (drawing) => drawing.disconnect(),
  LONGEST,
)
const inTurn = turns()

/**
 * The pixels of a picture that somebody may have made to do harm. Rejects what is none, is too large or takes too long.
 * `size` is how large it is needed.
 */
export const unpack = (file: string, me: Person, colours: 'srgb' | 'b-w', size?: ResizeOptions): Promise<Sharp> =>
  inTurn(me, async () => {
    const [drawn] = await draw((drawing) => {
      drawing.send({ file, size, colours })
      return once(drawing, 'message')
    })
    if (!drawn) throw new Error('No picture')
    const { pixels, ...raw } = drawn
    return sharp(pixels, { raw })
  })
