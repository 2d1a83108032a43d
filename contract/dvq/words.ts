import type { Id } from '../values'

export interface Word {
  id: Id
  word: string
  /** Further forms of an irregular word. */
  word1?: string | null
  word2?: string | null
  /** British pronunciation, without brackets. */
  ukphone?: string | null
  /** American pronunciation, without brackets. */
  usphone?: string | null
  /** URLs of recordings. */
  ukspeech?: string | null
  usspeech?: string | null
  /** Main meaning. */
  common?: string | null
  /** Further meanings. */
  interprets?: string | null
  exampleSentences: ExampleSentence[]
}

interface ExampleSentence {
  sentence: string
  sentenceAudio: string
  translation: string
}

type ListedWord = Pick<Word, 'id' | 'word' | 'usphone' | 'common'>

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
  /** "词法语法" and "句法语法" open separate pages. */
  name: string
  details: GrammarTopic[]
}

interface GrammarTopic {
  name: string
  items?: string[] | null
}

declare module 'contract' {
  interface Business {
    'GET dvq/home/kqWord/:id': { response: Word | null }
    /** `type` is the label of a word category. */
    'GET dvq/home/kqWord/wordList': { request: { type: string }; response: ListedWord[] | null }
    'GET dvq/home/kqWord/irregularWordsType': { response: IrregularWordType[] | null }
    /** Words of a type, in groups or as one list. */
    'GET dvq/home/kqWord/irregularWordList': {
      request: { wordTypeId: Id }
      response: IrregularWordGroup[] | ListedWord[] | null
    }
    'GET dvq/home/kqWord/englishGrammar': { response: { sections?: GrammarSection[] | null } | null }
  }
}
