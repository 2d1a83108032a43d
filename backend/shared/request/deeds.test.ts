/*
 * Checks against a test backend that a repeated call takes effect once, by counting the phrases a
 * person has afterwards. The steps build on each other, as all of them write to the same backend.
 */
import { expect, test } from 'vitest'
import { openBackends } from '../../testing'

const town = openBackends()
/**
 * `numberIn` turns anything shorter than 16 characters into an empty string.
 */
const [ONE, OTHER] = ['1'.repeat(32), '2'.repeat(32)]

/** A call with a number of its own. */
async function send(number: string, path: string, data: object, token = '') {
  const headers = { token, cookie: 'device=test', 'content-type': 'application/json', 'idempotency-key': number }
  const request = new Request(`http://app/vaxi-api/${path}`, { method: 'POST', headers, body: JSON.stringify(data) })
  return (await town.backend.fetch(request)).json()
}

test('a call that comes again with its number is done once; a new number or another person makes a new deed', async () => {
  const [ye, lin] = [await town.logIn(12), await town.logIn(1)]
  const phrase = { type: '8', content: '宝宝会走路了' }
  const save = (number: string, { token }: typeof ye) =>
    send(number, 'vqapp/usefulExpressions/saveUsefulExpressions', phrase, token)
  const kept = async ({ ask }: typeof ye) => {
    const { data } = await ask('vqapp/usefulExpressions/get', { type: '8' })
    return data.filter(({ content }: typeof phrase) => content === phrase.content).length
  }
  // Both calls start before either has an answer, so the second can't rely on the first being
  // finished.
  const answers = await Promise.all([save(ONE, ye), save(ONE, ye)])
  expect(answers[0]).toMatchObject({ code: 0 })
  expect(answers[1]).toEqual(answers[0])
  expect(await kept(ye)).toBe(1)
  await save(OTHER, ye)
  await save(ONE, ye)
  await save(ONE, lin)
  // Two for the first person, from `ONE` and `OTHER`, as repeating `ONE` added nothing.
  expect([await kept(ye), await kept(lin)]).toEqual([2, 1])
})
