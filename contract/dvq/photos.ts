/** JSON returned by `qietu`: the questions on a photo, in their order. */
export interface QuestionRegions {
  Result: {
    regions: {
      /** Four corners in px, clockwise from the top left: eight comma-separated numbers, x before y. */
      boundingBox: string
    }[]
  }
}

/** JSON returned by `souti`. Texts may contain HTML. */
export interface QuestionSearch {
  data: {
    /** Only the first one is shown. */
    questions?: FoundQuestion[] | null
    /** Text recognised on the photo. Shown if no question was found. */
    originOcr?: string | null
    queryText?: string | null
  }
}

/** `originQuestionBody` is used if `questionBody` is empty, and `summaryAnswer` if `answer` is. */
interface FoundQuestion {
  questionBody?: string | null
  originQuestionBody?: string | null
  answer?: string | null
  summaryAnswer?: string | null
  analysis?: string | null
}

/** JSON returned by `fanyi`. */
export interface PhotoTranslation {
  /** The photo with translated text, as a data URL or a Base64 PNG. Empty if there is none. */
  render_image?: string | null
}

/** Simplified Chinese or English. */
export type PhotoLanguage = 'zh-CHS' | 'en'

declare module 'contract' {
  interface Business {
    /**
     * These three endpoints take the URL of an uploaded photo and return JSON as a string. `qietu` finds the questions
     * on it.
     */
    'GET dvq/open/qietu': { request: { fileUrl: string }; response: string }
    /** Solves the question on the photo. The photo must show only one question. */
    'GET dvq/open/souti': { request: { fileUrl: string }; response: string }
    'GET dvq/open/fanyi': { request: { fileUrl: string; from: PhotoLanguage; to: PhotoLanguage }; response: string }
  }
}
