import type { Id } from '../values'

/**
 * A picture for a feature that the platform can disable. The `id` stands for the feature: 14 custom ceremony days, 15
 * almanac, 17 earned titles, 24 compass.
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
    /** URLs of pictures of halls. Some entries may be empty. */
    'GET background/allImg': { response: string[] | null }
    /** URLs of pictures of offerings for the deceased. */
    'GET background/allImg2': { response: string[] | null }
    /** URLs of pictures for reminders of ceremonies. */
    'GET background/allImg3': { request: { ji_si_tang_id: '' }; response: string[] | null }
    /** Returns a list with only the picture `id`. */
    'GET JieRi/queryJieRiImg': { request: { ji_si_tang_id: Id; id: Id }; response: FeaturePicture[] | null }
  }
}
