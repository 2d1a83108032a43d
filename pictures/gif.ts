/*
 * Turns RGBA frames into one GIF: it maps them to a shared palette, then encodes them anew at each
 * compression level until the result of gifsicle fits. If no level fits, it throws. The gifsicle
 * program has to be installed.
 */
import { execFileSync } from 'node:child_process'
import gifenc from 'gifenc'

const { GIFEncoder, quantize, applyPalette } = gifenc
/**
 * Compression levels, from best to lowest quality: tolerated colour difference between frames, and loss for gifsicle.
 */
const COMPRESSION_LEVELS = [
  [0, 0],
  [8, 20],
  [12, 30],
  [16, 40],
  [16, 55],
  [16, 70],
  [16, 85],
  [16, 100],
  [18, 120],
  [18, 145],
  [20, 170],
  [24, 200],
]

/** Creates an animated GIF with the best quality that fits the size limit. Pixels are either transparent or opaque. */
export function gif(
  frames: Uint8Array[],
  width: number,
  height: number,
  { delay, maxBytes, colours = 160 }: { delay: number; maxBytes: number; colours?: number },
): Uint8Array {
  // Within a sampled frame a colour counts once, however many pixels have it. Fully transparent
  // pixels are left out.
  const sample = frames
    .filter((_, index) => index % 9 === 0)
    .flatMap((frame) => [...new Uint32Array(Uint8Array.from(frame).buffer)].filter((pixel) => pixel >>> 24))
  const palette = quantize(new Uint8Array(Uint32Array.from(sample).buffer), colours, { format: 'rgb565' })
  // The index just after the palette means transparent; `writeFrame` gets a filler colour for it.
  const clear = palette.length
  const indexed = frames.map((frame) => {
    const indexes = applyPalette(frame, palette, 'rgb565')
    return indexes.map((index, pixel) => (frame[pixel * 4 + 3] ? index : clear))
  })
  const outline = (frame: Uint8Array, pixel: number) => frame[pixel * 4 + 3]
  // When the outline changes, pixels must be able to vanish, so frames are written whole and
  // cleared afterwards. Otherwise they stay, and only changed pixels are written.
  const clears = frames.some((frame) =>
    indexed[0].some((_, pixel) => outline(frame, pixel) !== outline(frames[0], pixel)),
  )
  for (const [tolerance, loss] of COMPRESSION_LEVELS) {
    const encoder = GIFEncoder()
    const shown = new Uint8Array(width * height).fill(clear)
    for (const [number, frame] of frames.entries()) {
      // Compares with the colour still on screen, not with the previous frame, so small
      // differences can't add up: a pixel is rewritten once it reaches the tolerance.
      const stands = (pixel: number) => {
        if (shown[pixel] === indexed[number][pixel]) return true
        if (shown[pixel] === clear) return false
        const [red, green, blue] = palette[shown[pixel]]
        const [r, g, b] = frame.subarray(pixel * 4)
        return Math.hypot((red - r) * 0.8, (green - g) * 1.1, (blue - b) * 0.6) < tolerance
      }
      const changes = clears
        ? indexed[number]
        : shown.map((_, pixel) => (stands(pixel) ? clear : (shown[pixel] = indexed[number][pixel])))
      const options = { delay, transparent: true, transparentIndex: clear, dispose: clears ? 2 : 1 }
      encoder.writeFrame(changes, width, height, { palette: [...palette, [0, 0, 0]], ...options })
    }
    encoder.finish()
    const packed = execFileSync('gifsicle', ['-O3', `--lossy=${loss}`, '--no-warnings'], {
      input: encoder.bytes(),
      maxBuffer: 1e8,
    })
    if (packed.length <= maxBytes) return packed
  }
  throw new Error(`An animation doesn't fit into ${maxBytes} bytes`)
}
