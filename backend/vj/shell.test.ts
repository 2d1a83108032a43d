/*
 * Checks that the presence socket accepts the path with the logged-in user's own phone number and
 * refuses one with a different number.
 */
import { afterAll, expect, test } from 'vitest'
import { openBackends } from '../testing'

const backends = openBackends()
afterAll(() => backends.app.close())

test("presence is only recorded for the user's own phone number", async () => {
  const { token } = await backends.logIn(1)
  const [own, other] = ['13800000001', '13800000002'].map((phone) =>
    backends.open(`vaxi-api/vj/websocket/${phone}`, token),
  )
  expect([own.refused, other.refused]).toEqual([false, true])
})
