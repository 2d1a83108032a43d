import { expect, test } from 'vitest'
import { openApp, pass, screenText, tap, type } from '../../test/app'

test('a guest is asked to log in, and reads nobody else’s articles as their own', async () => {
  await openApp('/pages-pmz/articleproblem/articleproblem')
  expect(screenText()).not.toContain('编辑')
  expect(screenText()).toContain('登录')
})

test('a paid article is bought from the wallet, read to its end and talked about', async () => {
  await openApp('/pages-pmz/tabbar/babyaskme/babyaskme', { as: 1 })
  await tap('学习陪伴')
  const row = [...document.querySelectorAll<HTMLElement>('.article-row')].find((one) =>
    one.textContent!.includes('一年级前的暑假'),
  )!
  row.click()
  await pass(500)
  expect(screenText()).toContain('很多家长问我')
  expect(screenText()).not.toContain('第五件')

  await tap('阅读全文')
  await tap('去付费')
  await tap('确认支付')
  for (const digit of '202612') await tap(digit)
  await pass(1500)
  expect(screenText()).toContain('第五件')

  await type('快来积极发言吧~', '第五条我们家一直在做')
  await tap('发送')
  expect(screenText()).toMatch(/3条评论.*第五条我们家一直在做刚刚/s)
})
