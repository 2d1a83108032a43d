import type { Id } from '../values'

export interface Word {
  id: Id
  word: string
  /** Other forms of an irregular word, such as "went" and "gone". */
  word1?: string | null
  word2?: string | null
  /** British pronunciation in phonetic symbols, without brackets. */
  ukphone?: string | null
  /** American pronunciation in phonetic symbols, without brackets. */
  usphone?: string | null
  /** URLs of the British and the American recording. */
  ukspeech?: string | null
  usspeech?: string | null
  /** Main meaning, in Chinese. */
  common?: string | null
  /** Further meanings, in Chinese. */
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
    /** Words in a category. `type` is the name of the category. */
    'GET dvq/home/kqWord/wordList': { request: { type: string }; response: ListedWord[] | null }
    'GET dvq/home/kqWord/irregularWordsType': { response: IrregularWordType[] | null }
    /** Irregular words of a type, in groups or as one list. */
    'GET dvq/home/kqWord/irregularWordList': {
      request: { wordTypeId: Id }
      response: IrregularWordGroup[] | ListedWord[] | null
    }
    'GET dvq/home/kqWord/englishGrammar': { response: { sections?: GrammarSection[] | null } | null }
  }
}
