/** The process in which `decodePicture` (pictures.ts) reads pictures from users. */
import sharp from 'sharp'

/**
 * Maximum number of pixels, far more than the app's pictures have. A small file can contain a picture that doesn't fit
 * into the memory.
 */
const MOST_PIXELS = 50_000_000
/** Maximum width and height, in pixels. Each row and column needs memory, however short it is. */
const LONGEST_SIDE = 65_535
// Only these formats are read, whatever the file claims to be: others can take very long.
sharp.block({ operation: ['VipsForeignLoad'] })
sharp.unblock({ operation: ['Jpeg', 'Png', 'Nsgif', 'Webp'].map((kind) => `VipsForeignLoad${kind}File`) })
sharp.cache(false)

process.on('message', async ({ file, size, colours }) => {
  try {
    // Phones store photos unrotated, with a note about the rotation. Small errors in a file are ignored.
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
// End the process at once. A normal exit would wait for the current picture.
process.on('disconnect', () => process.kill(process.pid, 'SIGKILL'))
