import type { Id } from '../values'

/**
 * A picture that the platform chooses, with the switch of what it leads to: 14 the rite-day cards, 15 the almanac's
 * banner, 17 the merits, 24 the picture that turns over the banner.
 */
export interface FeaturePicture {
  id: Id
  /** Address of the picture. */
  background?: string | null
  /** 0 what it leads to is open; any other value: closed. */
  jinyong?: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** Addresses of the buildings and scenes; empty ones are skipped. So are those of the next two lists. */
    'GET background/allImg': { answer: string[] | null }
    /** The offerings. */
    'GET background/allImg2': { answer: string[] | null }
    /** The backgrounds of the rite-day reminders. */
    'GET background/allImg3': { ask: { ji_si_tang_id: '' }; answer: string[] | null }
    /** `ji_si_tang_id` is empty where no hall is meant. */
    'GET JieRi/queryJieRiImg': { ask: { ji_si_tang_id: Id; id: Id }; answer: FeaturePicture[] | null }
  }
}
