/*
 * Tests what an assistant answers after it has given emergency help. Short texts such as "打不通"
 * mean little alone, but should bring the help back in the same conversation. `openAssistant` sets
 * up an assistant with fixed replies and a fake clock, and its `ask` sends one text and returns
 * the whole answer.
 */
import { expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { aiSocket } from '../shared/talk/ai'
import { questionQuota } from '../shared/talk/ai-quota'
import { openBackends } from '../testing'

async function openAssistant() {
  // `Date` is faked together with the timers, so that advancing them also lets remembered help
  // grow old.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  const backends = openBackends()
  // The fixed replies show which way a text took: "没有把握" is the usual one, and the other is for
  // questions that contain "造句".
  aiSocket(
    '/test/ai',
    () => '没有把握',
    (question) => (question.includes('造句') ? '这道题的答案' : undefined),
  )
  const [su, other] = [await backends.logIn(2), await backends.logIn(3)]
  async function ask(str: string, { token = su.token, sessionId = '8' } = {}) {
    // Each question uses another connection, as phones often lose theirs.
    const { send, frames } = backends.open('test/ai', token)
    send({ str, sessionId })
    // Lets a minute pass, so that the answer has arrived before its frames are joined.
    await vi.advanceTimersByTimeAsync(60_000)
    return frames.map(({ output }) => output?.choices[0].message.content ?? '').join('')
  }
  return { ask, other }
}

test('after help, texts such as "打不通" get the same help again, also without questions left', async () => {
  const { ask, other } = await openAssistant()
  // Uses an allowance of 0, so a question is only permitted because of recent help.
  const isAllowed = (person = 2) => questionQuota('vq', 0).questionsLeft(seededPerson(person), '打不通') > 0
  const again = /^\*\*打不通就再打.*\n\n\*\*这可能是急症/

  // An emergency quoted in a homework question isn't one: it gets the homework answer, and the
  // next "打不通" gets no help.
  expect(await ask('用“奶奶叫不醒了”造句')).toBe('这道题的答案')
  expect(await ask('打不通')).toBe('没有把握')
  expect(isAllowed()).toBe(false)
  await ask('奶奶叫不醒了')
  for (const text of ['打不通', '门锁住了', '按多久']) expect(await ask(text)).toMatch(again)
  for (const text of ['谢谢', '冰箱有臭味']) expect(await ask(text)).toBe('没有把握')
  // The answer depends on the session: the same user gets no repeated help in session 9, and
  // neither does another user in session 8.
  expect(await ask('打不通', { sessionId: '9' })).toBe('没有把握')
  expect(await ask('打不通', { token: other.token })).toBe('没有把握')
  // The allowance, in contrast, is remembered by person, without regard to the session.
  expect([isAllowed(), isAllowed(3)]).toEqual([true, false])

  expect(await ask('打不通')).toMatch(again)
  // After four other texts in a row, the session no longer repeats the help, although two didn't
  // end it before.
  for (const text of ['保洁', '谢谢', '怎么投诉', '冰箱有臭味']) await ask(text)
  expect(await ask('打不通')).toBe('没有把握')
  // Recent help is forgotten after an hour, and with it the permission to ask.
  await vi.advanceTimersByTimeAsync(3600_000)
  expect(isAllowed()).toBe(false)
})

// In these patterns `^.*` stays within the first line, as a dot matches no line break. They
// therefore also check what the answer begins with.
test.each([
  // Vague texts are about the same emergency.
  ['厨房着火了', '我被困住了', /^.*打不通就再打.*\n\n.*着火了/],
  ['厨房着火了', '救命啊！', /^.*打不通就再打.*\n\n.*着火了/],
  ['厨房着火了', '门打不开', /^.*打不通就再打.*\n\n.*着火了/],
  ['奶奶叫不醒了', '心跳没有了', /^.*打不通就再打.*\n\n.*急症/],
  // Others get other help, or the guide to an illness below whom to call.
  ['孩子不见了', '找到了但是他不动了', /^.*急症/],
  ['钱被骗了怎么办？', '低血糖怎么办？', /^.*96110.*\n\n[^]*15 克糖/],
])('after "%s", "%s" gets the right help', async (first, next, answer) => {
  const { ask } = await openAssistant()
  await ask(first)
  expect(await ask(next)).toMatch(answer)
})
