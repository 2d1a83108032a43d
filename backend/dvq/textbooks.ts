/*
 * Finds textbooks by their code and keeps each user's favourites. Favourites hold only book ids,
 * so the list looks up the current details every time.
 */
import type { Textbook } from 'contract/dvq/textbooks'
import { area, Refusal } from '../shared/request/area'
import { marks } from '../shared/store/marks'
import { table, type Row } from '../shared/store'

const { route } = area('dvq')

type Book = Row & Textbook & { code: string }
export const textbooks = table<Book>('textbooks', 'code')
const favourites = marks('textbook')

route('GET thinktank/textbook/code/:code', ({ me, context }) => {
  const book = textbooks.first({ code: context.req.param('code') })
  // An unknown code gives `null` instead of a refusal.
  return book ? { id: book.id, url: book.url, isCollection: favourites.has(me.id, book.id) ? 1 : 0 } : null
})
route('GET thinktank/textbook/collect/list', ({ me }) =>
  favourites.targetsOf(me.id).flatMap((id): Textbook[] => {
    const { name, cover, url } = textbooks.get(id) ?? {}
    // Favourites whose book is gone or has no name or address are left out but stay marked.
    return name && url ? [{ id, name, cover, url }] : []
  }),
)
route('GET thinktank/textbook/collect/:id', ({ me, context }) => {
  const book = textbooks.get(context.req.param('id')!)
  if (!book) throw new Refusal('教材不存在或已下架')
  favourites.set(me.id, book.id, true)
})
// The book isn't looked up, so a favourite can be removed even after its book is gone.
route('DELETE thinktank/textbook/collect/:id', ({ me, context }) =>
  favourites.set(me.id, context.req.param('id')!, false),
)
