import type { Code } from '../values'
import type { DoctorListing } from './providers'

/**
 * A question to the AI doctor, on the websocket at the root `frsWs` and `/vaxi-api/gpt-websocket`. The answer comes as a
 * tutor's; `requestId` is that of the last one, empty before the first.
 */
export type AdviceQuestion = { requestId: string } & (
  | { str: string; type: '1'; flage: 1 }
  /** About a report, by the address of its PDF. */
  | { file: string; type: 'pdf'; flage: 2 }
  /** About a picture, by its address. */
  | { img: string; type: '1'; flage: 3 }
)

/** Ends an answer early, the tutor's too. */
export interface AdviceStop {
  /** What stands in the text field. */
  str: string
  type: '1'
  file: ''
  requestId: string
  stop: 'stop'
}

/** What the AI doctor sends after an answer, and ends it with: whom one could ask. */
export interface DoctorRecommendation {
  code: Code<0>
  data: {
    /** The heading, and what to search for to find more of them. */
    map: { content?: string; str: string }
    list: DoctorListing[]
  }
}

declare module 'contract' {
  interface Business {
    /** A recording; `msg` is what was said, empty when nothing was understood. */
    'POST file/voiceToText': { upload: true; ask: { file: Blob; source: 'zvra' | 'dvq' }; answer: null }
  }
}
