import { mkdirSync } from 'node:fs'
import { notionists } from '@dicebear/collection'
import { createAvatar } from '@dicebear/core'
import sharp from 'sharp'

const GROUNDS = ['dbe7ff', 'ffe6d9', 'e3f4e4', 'f3e5ff', 'fff2cc', 'd9f2f2', 'ffe0ea', 'e8eaf2']
const FACES = 60

/** Faces of the seeded people, from a collection that is free for every use (CC0). */
export async function drawFaces() {
  mkdirSync('public/seed/faces', { recursive: true })
  for (let face = 1; face <= FACES; face++) {
    const ground = GROUNDS[face % GROUNDS.length]
    const drawing = createAvatar(notionists, {
      seed: `novaru-${face}`,
      size: 240,
      backgroundColor: [ground],
    }).toString()
    await sharp(Buffer.from(drawing))
      .jpeg({ quality: 80 })
      .toFile(`public/seed/faces/${String(face).padStart(2, '0')}.jpg`)
  }
}
