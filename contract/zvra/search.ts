/** Type of search: 1 doctors, 3 hospitals, 5 business mini-app. */
export type SearchType = 1 | 3 | 5

declare module 'contract' {
  interface Business {
    /** The caller's past searches. */
    'POST zvra/user/searchHistory/list': { ask: { type: SearchType }; answer: (string | { keyword: string })[] | null }
    'POST zvra/user/searchHistory/add': { ask: { type: 5; content: string }; answer: null }
    'POST zvra/user/searchHistory/clear': { ask: { type: SearchType }; answer: null }
    /** Suggested search terms. */
    'GET zvra/search/discovery/words/page': {
      ask: { type: 1 | 3; pageNum: number; pageSize: number }
      answer: { list?: { word: string }[] | null }
    }
  }
}
