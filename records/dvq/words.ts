export interface Word {
  id: string
  word: string
  /** Further forms of an irregular word: past and participle, plural, or degrees. */
  word1: string
  word2: string
  ukphone: string
  usphone: string
  ukspeech: string
  usspeech: string
  /** What it means above all, and what else. */
  common: string
  interprets: string
  exampleSentences: { sentence: string; sentenceAudio: string; translation: string }[]
}

/** A kind of irregular words, with the groups in it. */
export interface IrregularWordType {
  id: string
  name: string
  children: { name: string }[]
}
export interface IrregularWordGroup {
  name: string
  words: Word[]
}

export interface GrammarSection {
  name: string
  details: { name: string; items?: string[] }[]
}

export interface FurtherReading {
  id: string
  title: string
  /** With markup. */
  context: string
}
