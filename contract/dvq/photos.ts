/** Positions of the homework questions on a photo. */
export interface QuestionRegions {
  Result: {
    regions: {
      /** Corners in px, clockwise from the top left, as "x,y,x,y,x,y,x,y". */
      boundingBox: string
    }[]
  }
}

/** Solution of a homework question on a photo. Texts may contain HTML. */
export interface QuestionSearch {
  data: {
    /** Only the first one is shown. */
    questions?: FoundQuestion[] | null
    /** Text recognised on the photo. Shown if no question was found. */
    originOcr?: string | null
    queryText?: string | null
  }
}

/** The app shows `originQuestionBody` if `questionBody` is empty, and `summaryAnswer` if `answer` is empty. */
interface FoundQuestion {
  questionBody?: string | null
  originQuestionBody?: string | null
  answer?: string | null
  summaryAnswer?: string | null
  analysis?: string | null
}

/** A photo with translated text. */
export interface PhotoTranslation {
  /** The photo as a data URL or a Base64 PNG. Empty if nothing could be translated. */
  render_image?: string | null
  /** What the user should know about the translation, such as that it comes from an AI. */
  note?: string | null
}

/** Simplified Chinese or English. */
export type PhotoLanguage = 'zh-CHS' | 'en'

declare module 'contract' {
  interface Business {
    /** Finds the homework questions on an uploaded photo. Returns `QuestionRegions` as JSON. */
    'GET dvq/open/qietu': { request: { fileUrl: string }; response: string }
    /**
     * Solves the homework question on an uploaded photo, which has to show only one. Returns `QuestionSearch` as JSON.
     */
    'GET dvq/open/souti': { request: { fileUrl: string }; response: string }
    /** Translates the text on an uploaded photo. Returns `PhotoTranslation` as JSON. */
    'GET dvq/open/fanyi': { request: { fileUrl: string; from: PhotoLanguage; to: PhotoLanguage }; response: string }
  }
}
