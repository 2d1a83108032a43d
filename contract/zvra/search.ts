/** What a user has searched: 1 doctors, 3 hospitals, 5 the business mini-app. */
export type SearchType = 1 | 3 | 5

declare module 'contract' {
  interface Business {
    /** What the one who asks has searched. */
    'POST zvra/user/searchHistory/list': { ask: { type: SearchType }; answer: (string | { keyword: string })[] | null }
    'POST zvra/user/searchHistory/add': { ask: { type: 5; content: string }; answer: null }
    'POST zvra/user/searchHistory/clear': { ask: { type: SearchType }; answer: null }
    /** Words that one could search. */
    'GET zvra/search/discovery/words/page': {
      ask: { type: 1 | 3; pageNum: number; pageSize: number }
      answer: { list?: { word: string }[] | null }
    }
  }
}
