import type { Id } from '../values'

/** A textbook that can be read as a PDF. */
export interface Textbook {
  id: Id
  name: string
  /** Address of its picture. */
  cover?: string | null
  /** Address of the PDF. */
  url: string
}

declare module 'contract' {
  interface Business {
    /** By the bar code on it; null when nobody knows it. `isCollection` 1: the user has collected it. */
    'GET dvq/thinktank/textbook/code/:code': {
      answer: (Pick<Textbook, 'id' | 'url'> & { isCollection?: 0 | 1 | null }) | null
    }
    /** What the user has collected. */
    'GET dvq/thinktank/textbook/collect/list': { answer: Textbook[] | null }
    /** Collects it. */
    'GET dvq/thinktank/textbook/collect/:id': { answer: null }
    'DELETE dvq/thinktank/textbook/collect/:id': { answer: null }
  }
}
