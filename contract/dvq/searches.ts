/** What the user can search for; words are remembered for each. */
export type EducationSearch = 'author' | 'poem' | 'course' | 'knowledge'

declare module 'contract' {
  interface Business {
    /** The words that the user has searched with, in the order to show. */
    'GET dvq/home/searchHistory': { ask: { type: EducationSearch }; answer: string[] | null }
    'POST dvq/home/searchHistory': { query: { type: EducationSearch; keyword: string }; answer: null }
    /** Forgets them all. */
    'DELETE dvq/home/searchHistory': { query: { type: EducationSearch }; answer: null }
  }
}
