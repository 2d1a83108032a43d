import type { Id } from '../values'
import type { DoctorListing } from './providers'

/** `type`: 1 doctor, 3 folk doctor. */
interface Follow {
  followUserId: Id
  type: 1 | 3
}

declare module 'contract' {
  interface Business {
    'POST zvra/follow/follow': { ask: Follow; answer: null }
    'POST zvra/follow/unfollow': { ask: Follow; answer: null }
    'GET zvra/follow/followList': {
      ask: { page: number; limit: number; type: 1 }
      answer: {
        records?: (Omit<DoctorListing, 'id'> & { id?: Id })[] | null
        total?: number | null
      }
    }
  }
}
