import type { Id } from '../values'
import type { DoctorListing } from './providers'

/** `type`: 1 doctor, 3 folk doctor. */
interface Follow {
  followUserId: Id
  type: 1 | 3
}

declare module 'contract' {
  interface Business {
    'POST zvra/follow/follow': { request: Follow; response: null }
    'POST zvra/follow/unfollow': { request: Follow; response: null }
    'GET zvra/follow/followList': {
      request: { page: number; limit: number; type: 1 }
      response: {
        records?: (Omit<DoctorListing, 'id'> & { id?: Id })[] | null
        total?: number | null
      }
    }
  }
}
