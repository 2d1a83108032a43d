import { createHash } from 'node:crypto'

export type Voice = 'cmn' | 'en-gb' | 'en-us'

/** Texts that are read aloud, by URL of the recording. `npx tsx pictures/draw.ts readings` creates the files. */
export const recordings = new Map<string, { text: string; voice: Voice }>()

/** Returns the URL of a recording. The name is a hash of the voice and the text, so that caches can't hide changes. */
export function recordingUrl(text: string, voice: Voice): string {
  const name = createHash('sha256')
    .update(voice + text)
    .digest('hex')
  const address = `/seed/readings/${voice}/${name.slice(0, 12)}.mp3`
  recordings.set(address, { text, voice })
  return address
}
