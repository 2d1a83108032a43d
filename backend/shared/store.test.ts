/*
 * Checks matching, ordering and removal in the store, and the rollback of nested work. Each test
 * opens its own in-memory database, so no rows carry over.
 */
import { expect, test } from 'vitest'
import { oneOf, openStore, table, together, type Row } from './store'

interface Tea extends Row {
  name: string
  price: number
  green?: boolean
}

test('finds by value and choice; values from outside are never read as a query', () => {
  openStore(':memory:')
  const teas = table<Tea>('teas', 'name')
  teas.add({ name: '龙井', price: 90, green: true })
  teas.add({ name: '碧螺春', price: 120, green: true })
  const red = teas.add({ name: "祁门' OR 1=1 --", price: 60 })

  const names = (match: Parameters<typeof teas.find>[0], order?: Parameters<typeof teas.find>[1]) =>
    teas.find(match, order).map(({ name }) => name)
  expect(names({ green: true }, { by: 'price', newest: true })).toEqual(['碧螺春', '龙井'])
  // An `undefined` field sets no condition. Without an order, the oldest comes first.
  expect(names({ price: oneOf([60, 90]), name: undefined })).toEqual(['龙井', red.name])
  expect(teas.find({ name: red.name })).toEqual([red])
  // The list is bound as one JSON text. Spread into two values, its 90 would land in the
  // placeholder for `price`.
  expect(names({ name: ['龙井', 90] as never, price: 1 })).toEqual([])
  expect(teas.find({}, { limit: 1, offset: 1 })).toHaveLength(1)
  expect(() => teas.remove({})).toThrow()
})

test('work that fails half way leaves nothing behind, inside other work too', () => {
  openStore(':memory:')
  const teas = table<Tea>('teas', 'name')
  const fail = () =>
    together(() => {
      // This inner work has finished, but its row is stored only if the outer work succeeds.
      together(() => teas.add({ name: '普洱', price: 200 }))
      throw new Error('spilled')
    })
  expect(fail).toThrow('spilled')
  expect(teas.count()).toBe(0)
  together(() => teas.add({ name: '普洱', price: 200 }))
  expect(teas.count()).toBe(1)
})
