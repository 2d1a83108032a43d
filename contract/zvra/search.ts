/** Where to search: 1 the medical mini-app, 3 only its hospitals, 5 the business mini-app. */
export type SearchType = 1 | 3 | 5

declare module 'contract' {
  interface Business {
    'POST zvra/user/searchHistory/list': {
      request: { type: SearchType }
      response: (string | { keyword: string })[] | null
    }
    'POST zvra/user/searchHistory/add': { request: { type: 5; content: string }; response: null }
    'POST zvra/user/searchHistory/clear': { request: { type: SearchType }; response: null }
    'GET zvra/search/discovery/words/page': {
      request: { type: 1 | 3; pageNum: number; pageSize: number }
      response: { list?: { word: string }[] | null }
    }
  }
}
