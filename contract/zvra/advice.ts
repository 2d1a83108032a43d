import type { Code } from '../values'
import type { DoctorListing } from './providers'

/** A question to the AI doctor. `requestId` is that of the previous answer, empty for the first question. */
export type AdviceQuestion = { requestId: string } & (
  | { str: string; type: '1'; flage: 1 }
  /** A question about a medical report. `file` is the URL of its PDF. */
  | { file: string; type: 'pdf'; flage: 2 }
  /** A question about a picture. `img` is its URL. */
  | { img: string; type: '1'; flage: 3 }
)

/** Message that stops the AI doctor's current answer. */
export interface AdviceStop {
  str: ''
  type: '1'
  file: ''
  requestId: string
  stop: 'stop'
}

/** Doctors that the AI doctor recommends at the end of an answer. */
export interface DoctorRecommendation {
  code: Code<0>
  data: {
    /** `content` is the heading of the list, `str` the search text to find more doctors. */
    map: { content?: string; str: string }
    list?: DoctorListing[]
  }
}

declare module 'contract' {
  interface Business {
    /** Converts a voice recording to text. The text is in `msg`, or empty if nothing was recognised. */
    'POST file/voiceToText': { upload: true; request: { file: Blob; source: 'zvra' | 'dvq' }; response: null }
  }
}
