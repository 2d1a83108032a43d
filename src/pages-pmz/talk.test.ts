import { expect, test } from 'vitest'
import { openApp, screenText, tap, type, withoutNetwork } from '../../test/app'

test('whoever is answered finds it among the messages, and the article behind it', async () => {
  await openApp('/pages-pmz/tabbar/message', { as: 12 })
  await tap('收到的评论')
  expect(screenText()).toMatch(/何秀兰.*评论了你的文章.*每天留十分钟只给老大/s)
  const row = [...document.querySelectorAll('article')].find((one) => one.textContent!.includes('每天留十分钟'))!
  await tap(row.textContent!.trim())
  expect(screenText()).toContain('老大说“妈妈只喜欢弟弟”')

  await withoutNetwork(async () => {
    await type('快来积极发言吧~', '试过了，真有用[比心]')
    await tap('发送')
  })
  expect(screenText()).toContain('消息发送失败')
  await tap('发送')
  expect(document.querySelector('.comments img[alt="[比心]"]')).not.toBeNull()
})
