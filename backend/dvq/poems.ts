/*
 * Answers searches for poems and authors, and keeps a search history for each user and kind of
 * search. Queries and the indexed poem texts pass through the same removal of punctuation, so a
 * change to it affects both sides of the match.
 */
import type { ClassScope, PoemAuthor, PoemRecord } from 'contract/dvq/poems'
import { area, pagination } from '../shared/request/area'
import { history } from '../shared/store/history'
import { filterValue } from '../shared/request/validation'
import { table, type Row } from '../shared/store'

const { route, publicRoute } = area('dvq')

export const authors = table<Row & PoemAuthor>('poem_authors', 'author')
authors.searchBy(({ author }) => ({ names: [author] }))

/** Removes punctuation, which users leave out in searches. */
const withoutPunctuation = (text: unknown) => String(text ?? '').replace(/[^\p{L}\p{N}\s]/gu, '')
export const poems = table<Row & PoemRecord>('poems', 'classScope', 'author')
poems.searchBy(({ name, author, context }) => {
  // Punctuation is removed but white space kept, so line breaks need a step of their own.
  // "春眠，\n不觉" is indexed as "春眠不觉" and can be found across the line end.
  const [title, ...texts] = [name, context].map((text) => withoutPunctuation(text).replace(/\n/g, ''))
  return { title, texts, names: [author] }
})

publicRoute('GET home/authorList', ({ data }) => authors.find({ words: withoutPunctuation(data.author) }))
publicRoute('GET home/poemList', ({ data }) => {
  const match = poems.about(withoutPunctuation([data.keyWord, data.name, data.context].join(' ')), {
    classScope: filterValue(data.classScope) as ClassScope,
    author: filterValue(data.author),
  })
  // The same match is used for both, so `total` isn't limited to the current page.
  return { list: poems.find(match, pagination(data)), total: poems.count(match) }
})

const searches = (kind: unknown) => history(`dvq ${kind}`)
route('GET home/searchHistory', ({ me, data }) => searches(data.type).list(me.id))
route('POST home/searchHistory', ({ me, data }) => searches(data.type).add(me.id, String(data.keyword ?? '')))
route('DELETE home/searchHistory', ({ me, data }) => void searches(data.type).clear(me.id))
