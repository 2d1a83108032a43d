import type { Id } from '../values'

/**
 * A picture set by the platform, with a switch for the feature that it links to. Ids: 14 rite day cards, 15 almanac
 * banner, 17 merits, 24 compass on the almanac banner.
 */
export interface FeaturePicture {
  id: Id
  /** URL of the picture. */
  background?: string | null
  /** 0 if the feature is enabled. */
  jinyong?: number
}

declare module 'contract' {
  interface FamilyRoots {
    /** URLs of buildings and scenes. Some entries may be empty. */
    'GET background/allImg': { response: string[] | null }
    /** URLs of offerings. */
    'GET background/allImg2': { response: string[] | null }
    /** URLs of backgrounds for rite reminders. */
    'GET background/allImg3': { request: { ji_si_tang_id: '' }; response: string[] | null }
    /** Returns a list with the picture that has this `id`. `ji_si_tang_id` may be empty. */
    'GET JieRi/queryJieRiImg': { request: { ji_si_tang_id: Id; id: Id }; response: FeaturePicture[] | null }
  }
}
