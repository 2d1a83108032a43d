import type { Id } from '../values'

/** An English word. */
export interface Word {
  id: Id
  word: string
  /** Further forms of an irregular word. */
  word1?: string | null
  word2?: string | null
  /** How it is spoken in Britain and in America, without brackets. */
  ukphone?: string | null
  usphone?: string | null
  /** Addresses of readings. */
  ukspeech?: string | null
  usspeech?: string | null
  /** What it means above all, and what else. */
  common?: string | null
  interprets?: string | null
  exampleSentences: ExampleSentence[]
}

interface ExampleSentence {
  sentence: string
  /** Address of a reading. */
  sentenceAudio: string
  translation: string
}

/** Lists show these fields only. */
type ListedWord = Pick<Word, 'id' | 'word' | 'usphone' | 'common'>

/** A kind of irregular words, with the groups in it. */
export interface IrregularWordType {
  id: Id
  name: string
  children: { name: string }[]
}

export interface IrregularWordGroup {
  name?: string | null
  words: ListedWord[]
}

export interface GrammarSection {
  /** "词法语法" and "句法语法" open a page of their own. */
  name: string
  details: GrammarTopic[]
}

interface GrammarTopic {
  name: string
  items?: string[] | null
}

declare module 'contract' {
  interface Business {
    'GET dvq/home/kqWord/:id': { answer: Word | null }
    /** `type` is the label of a word class. */
    'GET dvq/home/kqWord/wordList': { ask: { type: string }; answer: ListedWord[] | null }
    'GET dvq/home/kqWord/irregularWordsType': { answer: IrregularWordType[] | null }
    /** In groups, or all in one list. */
    'GET dvq/home/kqWord/irregularWordList': {
      ask: { wordTypeId: Id }
      answer: IrregularWordGroup[] | ListedWord[] | null
    }
    'GET dvq/home/kqWord/englishGrammar': { answer: { sections?: GrammarSection[] | null } | null }
  }
}
