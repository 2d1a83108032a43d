import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

let town: ReturnType<typeof openBackends>
beforeAll(() => void (town = openBackends()))
afterAll(() => town.backend.close())

test('the tutor quotes a lesson only to those who have bought it', async () => {
  const answerTo = async (person: number) => {
    const line = town.open('vaxi-api/dvq/gpt-websocket', (await town.logIn(person)).token)
    line.send({ str: '把句子写具体', type: '1', flage: 1, requestId: '' })
    await vi.waitFor(() => expect(line.frames.at(-1)).toBe('[DONE]'), 10_000)
    return line.frames.slice(0, -1).map(({ output }) => output.choices[0].message.content)
  }
  expect((await answerTo(12)).join('')).toContain('这是《把句子写具体》里的')
  expect((await answerTo(16)).join('')).toContain('这个问题我还没有把握')
})
