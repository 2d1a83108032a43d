/** The process in which `unpack` (pictures.ts) opens what strangers have sent. */
import sharp from 'sharp'

/** Ten times what the app sends. A small file can hold more than the memory does. */
const MOST_PIXELS = 50_000_000
/** In pixels. Each row and column takes memory of its own, however short it is. */
const LONGEST_SIDE = 65_535
// Whatever a file passes for: others can be told to draw without end.
sharp.block({ operation: ['VipsForeignLoad'] })
sharp.unblock({ operation: ['Jpeg', 'Png', 'Nsgif', 'Webp'].map((kind) => `VipsForeignLoad${kind}File`) })
sharp.cache(false)

process.on('message', async ({ file, size, colours }) => {
  try {
    // Phones save a photo as the camera was held, and note which side is up. Small faults in a file don't matter.
    const picture = sharp(file, { limitInputPixels: MOST_PIXELS, autoOrient: true, failOn: 'none' })
    const { width, height } = await picture.metadata()
    if (Math.max(width, height) > LONGEST_SIDE) throw new Error('Too long')
    const drawn = picture.resize(size).flatten({ background: '#fff' }).toColourspace(colours).raw()
    const { data, info } = await drawn.toBuffer({ resolveWithObject: true })
    process.send({ pixels: data, width: info.width, height: info.height, channels: info.channels })
  } catch {
    process.send(null)
  }
})
// Any other end would wait for what is being drawn.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
