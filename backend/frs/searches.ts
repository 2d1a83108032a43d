/*
 * Lists, extends and clears the search history of a user. Each route first picks the history by
 * the requested type through `searchesOf`, then works on the entries under the user's id.
 */
import { area, Refusal } from '../shared/request/area'
import { history } from '../shared/store/history'

const { route } = area('frs')

/** Search history by type: 1 doctors, 3 hospitals, 5 business. */
const searches: Record<string, ReturnType<typeof history>> = {
  1: history('doctors'),
  3: history('hospitals'),
  5: history('business'),
}
function searchesOf(type: unknown) {
  // `hasOwn` keeps inherited names such as "constructor" from passing as a type.
  const search = Object.hasOwn(searches, String(type)) && searches[String(type)]
  if (!search) throw new Refusal('搜索类型不存在')
  return search
}

route('POST zvra/user/searchHistory/list', ({ me, data }) => searchesOf(data.type).list(me.id))
route('POST zvra/user/searchHistory/add', ({ me, data }) =>
  searchesOf(data.type).add(me.id, String(data.content ?? '')),
)
route('POST zvra/user/searchHistory/clear', ({ me, data }) => void searchesOf(data.type).clear(me.id))
