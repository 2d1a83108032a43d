/*
 * Runs the draw functions of each subject and saves their results as numbered JPEGs, one after
 * another.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg } from '../shapes'
import { HEIGHT, WIDTH } from './landscape'
import { scenes } from './topics'

/** Draws covers for articles, shops, projects and posts, such as `public/seed/work-01.jpg`. */
export async function drawScenes(only = '') {
  mkdirSync('public/seed', { recursive: true })
  for (const [subject, draws] of Object.entries(scenes)) {
    // This is a substring test, so the default empty string selects every subject and a part of a
    // name can select several.
    if (!subject.includes(only)) continue
    for (const [index, draw] of draws.entries()) {
      // The seed depends only on the subject's name length and the position in its list, so "work"
      // starts at 52. A filtered run therefore uses the same seeds as a full one.
      const content = draw(index + subject.length * 13)
      await sharp(svg(drawing(WIDTH, HEIGHT, content)))
        .jpeg({ quality: 80, mozjpeg: true })
        .toFile(`public/seed/${subject}-${String(index + 1).padStart(2, '0')}.jpg`)
    }
  }
}
