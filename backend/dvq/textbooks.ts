import type { Textbook } from 'records/dvq/textbooks'
import { area, Refusal } from '../shared/request/area'
import { marks } from '../shared/store/marks'
import type { Person } from '../shared/request/people'
import { table, type Row } from '../shared/store'

const { on } = area('dvq')

type Book = Row & Omit<Textbook, 'isCollection'> & { code: string }
/** By the bar code on their back. */
export const textbooks = table<Book>('textbooks', 'code')
const kept = marks('textbook')

const shownTo = (me: Person, { id, name, cover, url }: Book): Textbook => ({
  id,
  name,
  cover,
  url,
  isCollection: kept.has(me.id, id) ? 1 : 0,
})

on('GET thinktank/textbook/code/:code', ({ me, context }) => {
  const book = textbooks.first({ code: context.req.param('code') })
  return book && shownTo(me, book)
})
on('GET thinktank/textbook/collect/list', ({ me }) =>
  kept.of(me.id).flatMap((id) => {
    const book = textbooks.get(id)
    return book ? shownTo(me, book) : []
  }),
)
on('GET thinktank/textbook/collect/:id', ({ me, context }) => {
  const book = textbooks.get(context.req.param('id')!)
  if (!book) throw new Refusal('教材不存在或已下架')
  kept.set(me.id, book.id, true)
})
on('DELETE thinktank/textbook/collect/:id', ({ me, context }) => kept.set(me.id, context.req.param('id')!, false))
