import { createHash } from 'node:crypto'

export interface Slide {
  subject: string
  title: string
  /** Name of an emoji. */
  icon: string
  /** Empty for the title slide. */
  lines: string[]
}
/** A book cover, the icon of a lesson, a slide, or a video of slides that are read aloud. */
export type Drawing =
  | { book: string[]; subject: string }
  | { emblem: Pick<Slide, 'subject' | 'icon'> }
  | { slide: Slide }
  | { film: Slide[] }

/** Pictures and videos for the lessons, by URL. `npx tsx pictures/draw.ts lessons` creates the files. */
export const drawings = new Map<string, Drawing>()

/** Returns the URL of a drawing. The name is a hash of its content, so that caches can't hide changes. */
export function drawingUrl(drawing: Drawing): string {
  const name = createHash('sha256').update(JSON.stringify(drawing)).digest('hex').slice(0, 12)
  const address = `/seed/lessons/${name}.${'film' in drawing ? 'mp4' : 'webp'}`
  drawings.set(address, drawing)
  return address
}
