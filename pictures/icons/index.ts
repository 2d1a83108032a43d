import { mkdirSync, readdirSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import sharp from 'sharp'
import { svg, type Picture } from '../shapes'

/** All icons by their path in the app. The files in this folder are loaded automatically. */
const icons: Record<string, Picture> = {}
for (const file of readdirSync(import.meta.dirname).sort())
  if (file !== 'index.ts') Object.assign(icons, (await import(`./${file}`)).default)

/** Draws all icons in this folder, or only those whose path contains `word`. */
export async function drawIcons(word = '') {
  for (const [path, draw] of Object.entries(icons)) {
    if (!path.includes(word)) continue
    const file = 'public' + path
    mkdirSync(dirname(file), { recursive: true })
    const source = svg(draw)
    if (file.endsWith('.svg')) writeFileSync(file, source)
    else if (file.endsWith('.jpg'))
      await sharp(source).flatten({ background: '#fff' }).jpeg({ quality: 82, mozjpeg: true }).toFile(file)
    else
      await sharp(source)
        .png({ compressionLevel: 9, palette: draw.width * draw.height > 40_000, quality: 90 })
        .toFile(file)
  }
}
