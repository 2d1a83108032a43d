import type { Id } from '../values'

/**
 * A picture set by the platform, with a switch for the feature that it belongs to. Ids: 14 custom rite days, 15 banner
 * of the almanac, 17 merits, 24 compass on the almanac's banner.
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
    /** URLs of pictures for rite reminders. */
    'GET background/allImg3': { request: { ji_si_tang_id: '' }; response: string[] | null }
    /** Returns a list with the picture that has this `id`. `ji_si_tang_id` may be empty. */
    'GET JieRi/queryJieRiImg': { request: { ji_si_tang_id: Id; id: Id }; response: FeaturePicture[] | null }
  }
}
