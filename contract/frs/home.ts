import type { Listed } from '../values'

export interface HomeBanner {
  imageUrl: string
}

declare module 'contract' {
  interface Business {
    'GET vaxihomecarousel/page': { request: { page: 1; limit: number }; response: Listed<HomeBanner> }
  }
}
