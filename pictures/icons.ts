/*
 * Renders the pictures that pictures/names lists by public path and writes them below `public`,
 * one after another, creating folders as needed.
 */
import { mkdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'
import { names } from './names'
import { svg } from './shapes'

/** Draws all icons in pictures/names, or only those whose path contains `word`. */
export async function drawIcons(word = '') {
  for (const [path, draw] of Object.entries(names)) {
    if (!path.includes(word)) continue
    const file = 'public' + path
    mkdirSync(dirname(file), { recursive: true })
    const source = svg(draw)
    // Endings other than .svg and .jpg yield PNG. JPEG has no transparency, hence the white
    // ground.
    if (file.endsWith('.svg')) writeFileSync(file, source)
    else if (file.endsWith('.jpg'))
      await sharp(source).flatten({ background: '#fff' }).jpeg({ quality: 82, mozjpeg: true }).toFile(file)
    else
      await sharp(source)
        .png({ compressionLevel: 9, palette: draw.width * draw.height > 40_000, quality: 90 })
        .toFile(file)
  }
}
