/** Types of searches, each with its own history. */
export type EducationSearch = 'author' | 'poem' | 'course' | 'knowledge'

declare module 'contract' {
  interface Business {
    /** The caller's earlier searches, in display order. */
    'GET dvq/home/searchHistory': { request: { type: EducationSearch }; response: string[] | null }
    'POST dvq/home/searchHistory': { query: { type: EducationSearch; keyword: string }; response: null }
    'DELETE dvq/home/searchHistory': { query: { type: EducationSearch }; response: null }
  }
}
