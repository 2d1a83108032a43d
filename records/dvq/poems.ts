/** Poems are taught in class, or read outside of it. */
export const [IN_CLASS, OUTSIDE] = ['课内', '课外'] as const

export interface PoemRecord {
  id: string
  name: string
  dynasty: string
  author: string
  classScope: typeof IN_CLASS | typeof OUTSIDE
  /** What it is about, and its form. */
  contentType: string
  structureType: string
  /** A line of verse on each line. */
  context: string
  contextList: { context: string }[]
  translationList: { context: string; translation: string }[]
  appreciate: string
  /** Readings: an explanation, the poem, its translation, its appreciation. */
  audio: string
  contextAudio: string
  translationAudio: string
  appreciateAudio: string
  cover: string
}

export interface PoemAuthor {
  id: string
  author: string
  /** A portrait; nothing when nobody knows who wrote it. */
  header: string
  intro: string
  outsideImg: string
}
