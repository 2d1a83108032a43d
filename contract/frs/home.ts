import type { Listed } from '../values'

export interface HomeBanner {
  imageUrl: string
}

declare module 'contract' {
  interface Business {
    'GET vaxihomecarousel/page': { ask: { page: 1; limit: number }; answer: Listed<HomeBanner> }
  }
}
