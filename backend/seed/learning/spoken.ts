import { createHash } from 'node:crypto'

export type Voice = 'cmn' | 'en-gb' | 'en-us'

/** What is read aloud in the seeds, by the address of its sound: `npx tsx pictures/draw.ts readings` makes the files. */
export const spoken = new Map<string, { text: string; voice: Voice }>()

/** Where the reading of a text lies. The name comes from the text: a corrected one is never read as it was before. */
export function readingOf(text: string, voice: Voice): string {
  const name = createHash('sha256')
    .update(voice + text)
    .digest('hex')
  const address = `/seed/readings/${voice}/${name.slice(0, 12)}.mp3`
  spoken.set(address, { text, voice })
  return address
}
