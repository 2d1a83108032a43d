/*
 * Checks that `deviceId` keeps its id and writes the cookie even if it exists.
 */
import { expect, test, vi } from 'vitest'
import { deviceId } from './system'

test("the cookie with the phone's id is saved again while the app is used, as iPhones delete it after a week", () => {
  const id = deviceId()
  // Set after the first call, so only the second one's write is seen.
  const save = vi.spyOn(document, 'cookie', 'set')
  expect(deviceId()).toBe(id)
  expect(save).toHaveBeenCalledWith(expect.stringContaining(`device=${id};`))
})
