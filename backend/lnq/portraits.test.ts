import type { Context } from 'hono'
import { expect, test } from 'vitest'
import type { Person } from '../shared/request/people'
import { portraits } from './portraits'

test('a picture is reviewed although the first request for it was closed', async () => {
  const me = { id: 'me' } as Person
  const context = { req: { raw: { signal: AbortSignal.abort() } } } as Context
  const closed = portraits.get('/seed/singles/07.jpg', { me, context })
  const [first, second] = await Promise.allSettled([closed, portraits.get('/seed/singles/07.jpg', { me })])
  expect(first.status).toBe('rejected')
  expect(second).toMatchObject({ value: true })
})
