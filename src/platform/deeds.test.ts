/*
 * Follows the numbers of calls through lost answers and restarts. A restart is a fresh import of
 * the modules: their memory is empty, while `localStorage` stays.
 */
import { expect, test, vi } from 'vitest'

/** The app after a start: nothing is in its memory. */
async function started() {
  vi.resetModules()
  const { withNumber } = await import('./deeds')
  const { storage } = await import('./storage')
  return {
    storage,
    answered: (call: string) => withNumber(call, async (number) => number),
    async lost(call: string) {
      let sent = ''
      // Hands the number out through `sent` and then fails, as if no answer had come.
      await withNumber(call, async (number) => Promise.reject(void (sent = number))).catch(() => undefined)
      return sent
    },
  }
}

test('a call keeps its number until it is answered, also after a restart and with others in between', async () => {
  const first = await started()
  const number = await first.lost('POST /save 早殇 password=Novaru2026')
  expect(await first.lost('POST /save 早殇 password=Novaru2026')).toBe(number)
  expect(await first.answered('POST /save 早殇二')).not.toBe(number)
  // The mark is computed after the call has begun. Without it the next run couldn't recognise the
  // call.
  await vi.waitFor(() => expect(localStorage.getItem('unanswered')).toContain('mark'))
  expect(JSON.stringify(localStorage)).not.toContain('Novaru2026')

  const second = await started()
  // Both start at once, but a number underway can't be taken twice, so one twin gets a new one.
  const twins = ['POST /save 早殇 password=Novaru2026', 'POST /save 早殇 password=Novaru2026'].map(second.answered)
  const numbers = await Promise.all(twins)
  expect(numbers).toContain(number)
  expect(new Set(numbers).size).toBe(2)
  expect(await second.answered('POST /save 早殇 password=Novaru2026')).not.toBe(number)
})

test('numbers go with the one who has made the calls', async () => {
  const { lost, storage } = await started()
  const number = await lost('POST /like 1')
  // The run still remembers the call, but only stored numbers are taken again.
  storage.remove('unanswered')
  expect(await lost('POST /like 1')).not.toBe(number)
})
