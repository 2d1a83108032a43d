/*
 * Records when each piece of work begins and ends, to check that `turns` never overlaps them and
 * that a failure doesn't block the queue.
 */
import { expect, test } from 'vitest'
import type { Person } from './people'
import { turns } from './turns'

test('one after the other, and whoever has had much done lately comes after the others', async () => {
  const inTurn = turns()
  const done: string[] = []
  const work = (id: string, ms: number) =>
    inTurn({ id } as Person, async () => {
      done.push(`${id} begins`)
      await new Promise((resolve) => setTimeout(resolve, ms))
      done.push(`${id} ends`)
      if (!ms) throw new Error('broken')
    })
  await Promise.all([work('much', 30), work('some', 5)])
  // Starts at once; the other three wait and are sorted by time spent: new 0, some about 5, much
  // about 30 ms.
  const broken = expect(work('much', 0)).rejects.toThrow()
  await Promise.all([broken, work('much', 1), work('some', 1), work('new', 1)])
  const order = ['much', 'some', 'much', 'new', 'some', 'much']
  expect(done).toEqual(order.flatMap((id) => [`${id} begins`, `${id} ends`]))
})
