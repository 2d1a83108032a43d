import { afterAll, expect, test } from 'vitest'
import { openBackends } from '../testing'

const town = openBackends()
afterAll(() => town.backend.close())

test("presence is only recorded for the user's own phone number", async () => {
  const { token } = await town.logIn(1)
  const [own, other] = ['13800000001', '13800000002'].map((phone) => town.open(`vaxi-api/vj/websocket/${phone}`, token))
  expect([own.refused, other.refused]).toEqual([false, true])
})
