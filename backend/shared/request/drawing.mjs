/** Runs as a separate process, which decodes pictures from users. */
import sharp from 'sharp'

/** Maximum number of pixels: even a small file can contain a picture that doesn't fit into the memory. */
const MOST_PIXELS = 50_000_000
/** Maximum width and height, in pixels. */
const LONGEST_SIDE = 65_535
// Only read these formats. Others can take very long to decode.
sharp.block({ operation: ['VipsForeignLoad'] })
sharp.unblock({ operation: ['Jpeg', 'Png', 'Nsgif', 'Webp'].map((kind) => `VipsForeignLoad${kind}File`) })
sharp.cache(false)

process.on('message', async ({ file, size, colours }) => {
  try {
    // Rotate photos as their metadata says, and ignore small errors in the file.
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
