/** The text that answers `qietu`: where a photo has questions, in the order of their numbers. */
export interface QuestionRegions {
  Result: {
    regions: {
      /**
       * Four corners in px of the photo, from the top left one clockwise: eight numbers, x before y, joined by ",".
       */
      boundingBox: string
    }[]
  }
}

/** The text that answers `souti`. Texts may hold markup. */
export interface QuestionSearch {
  data: {
    /** The first one is shown. */
    questions?: FoundQuestion[] | null
    /** What was read from the photo; stands in for a question that nobody knows. */
    originOcr?: string | null
    queryText?: string | null
  }
}

/** The second field of each pair stands in for an empty first one. */
interface FoundQuestion {
  questionBody?: string | null
  originQuestionBody?: string | null
  answer?: string | null
  summaryAnswer?: string | null
  analysis?: string | null
}

/** The text that answers `fanyi`. */
export interface PhotoTranslation {
  /** The photo with its text translated: a data URL, or a PNG in Base64. Empty: there is none. */
  render_image?: string | null
}

/** Simplified Chinese, English. */
export type PhotoLanguage = 'zh-CHS' | 'en'

declare module 'contract' {
  interface Business {
    /** Each of the three asks about a stored photo by its address, and answers JSON as text. */
    'GET dvq/open/qietu': { ask: { fileUrl: string }; answer: string }
    /** The photo shows one question only. */
    'GET dvq/open/souti': { ask: { fileUrl: string }; answer: string }
    'GET dvq/open/fanyi': { ask: { fileUrl: string; from: PhotoLanguage; to: PhotoLanguage }; answer: string }
  }
}
