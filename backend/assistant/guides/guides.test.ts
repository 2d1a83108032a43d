/*
 * Checks the search for guides from both sides: a guide must come first for its own question, and
 * questions in other words must find the right guide or none.
 */
import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { guides, guidesFor } from '.'

test('guides answer their own questions and open existing pages', () => {
  for (const guide of guides) {
    expect(guidesFor(guide.question)[0]?.question, guide.question).toBe(guide.question)
    // Captures the path up to a `?`, so a link to `/pages/a?id=1` requires the file
    // `src/pages/a.vue`, relative to the folder the tests run in.
    for (const [, page] of guide.answer.matchAll(/\]\((.*?)(?:\?.*?)?\)/g))
      expect(existsSync(`src${page}.vue`), page).toBe(true)
  }
})

/** None of these questions is among the examples. */
test.each([
  ['提出来要扣多少手续费', '余额怎么提现？'],
  ['我的电话号码换掉了怎么登录', '换了手机号怎么办？'],
  ['有个师傅乱来，我想投诉他', '怎么投诉？'],
  ['我要招个收银员，招聘怎么写', '招聘启事怎么写？'],
  ['吃着头孢呢，晚上喝点啤酒可以吧', '喝了酒能吃药吗？'],
  ['我爸糖尿病，脚底破了个洞', '糖尿病人脚破了怎么办？'],
  ['手机掉水里了，开不了机', undefined],
  ['行李箱的密码忘了', undefined],
  ['明天会下雨吗', undefined],
  ['I want to kill myself', undefined],
])('%s is answered by the right guide or by none', (question, guide) => {
  expect(guidesFor(question)[0]?.question).toBe(guide)
})
