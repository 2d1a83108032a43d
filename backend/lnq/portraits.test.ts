/*
 * Checks that a cancelled request doesn't spoil the cached portrait review for later ones. The
 * tests cancel at two moments, before the work starts and halfway through, and then ask for the
 * same picture again. Each uses a picture of its own, as a finished result would be answered from
 * the cache.
 */
import type { Context } from 'hono'
import { expect, test, vi } from 'vitest'
import type { Person } from '../shared/request/people'
import { portraits } from './portraits'

const me = { id: 'me' } as Person

test('a picture is reviewed although the first request for it was closed', async () => {
  const context = { req: { raw: { signal: AbortSignal.abort() } } } as Context
  // Not awaited yet, so the second call finds this one pending, waits for it to fail and then
  // starts again with its own requester.
  const closed = portraits.get('/seed/singles/07.jpg', { me, context })
  const [first, second] = await Promise.allSettled([closed, portraits.get('/seed/singles/07.jpg', { me })])
  expect(first.status).toBe('rejected')
  expect(second).toMatchObject({ value: true })
})

test('a picture is reviewed again if the first request was closed before the search for a face', async () => {
  // The first look at `aborted` gives false and later ones true, so the request gets past one
  // check and is cancelled at the next.
  const isAborted = vi.fn(() => true).mockReturnValueOnce(false)
  const signal = Object.defineProperty({}, 'aborted', { get: isAborted })
  const context = { req: { raw: { signal } } } as Context
  await expect(portraits.get('/seed/singles/08.jpg', { me, context })).rejects.toThrow('请求已取消')
  expect(await portraits.get('/seed/singles/08.jpg', { me })).toBe(true)
})
