import { createHash } from 'node:crypto'

export interface Slide {
  subject: string
  title: string
  /** An emoji's name. */
  icon: string
  /** Without lines it is the first page. */
  lines: string[]
}
/** A book's cover, what stands beside a lesson's title, a slide, or slides that follow each other and are read aloud. */
export type Drawing =
  | { book: string[]; subject: string }
  | { emblem: Pick<Slide, 'subject' | 'icon'> }
  | { slide: Slide }
  | { film: Slide[] }

/** What the lessons show, by its address: `npx tsx pictures/draw.ts lessons` makes the files. */
export const shown = new Map<string, Drawing>()

/** Where a drawing lies. The name comes from what is on it, so that a corrected one is never shown as it was. */
export function pictureOf(drawing: Drawing): string {
  const name = createHash('sha256').update(JSON.stringify(drawing)).digest('hex').slice(0, 12)
  const address = `/seed/lessons/${name}.${'film' in drawing ? 'mp4' : 'webp'}`
  shown.set(address, drawing)
  return address
}
