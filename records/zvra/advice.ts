import type { DoctorListing } from './providers'

/** What the AI doctor sends after an answer: whom one could ask. */
export interface DoctorRecommendation {
  code: 0
  data: {
    /** The heading, and what to search for to find more of them. */
    map: { content: string; str: string }
    list: DoctorListing[]
  }
}
