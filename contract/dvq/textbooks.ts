import type { Id } from '../values'

export interface Textbook {
  id: Id
  name: string
  cover?: string | null
  /** URL of the PDF. */
  url: string
}

declare module 'contract' {
  interface Business {
    /** Returns the textbook with this barcode, or `null`. `isCollection` is 1 if the caller has saved it. */
    'GET dvq/thinktank/textbook/code/:code': {
      response: (Pick<Textbook, 'id' | 'url'> & { isCollection?: 0 | 1 | null }) | null
    }
    'GET dvq/thinktank/textbook/collect/list': { response: Textbook[] | null }
    /** Adds a textbook to those that the caller has saved. */
    'GET dvq/thinktank/textbook/collect/:id': { response: null }
    'DELETE dvq/thinktank/textbook/collect/:id': { response: null }
  }
}
