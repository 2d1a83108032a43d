import { expect, test } from 'vitest'
import { flush, openApp, screenText, withoutNetwork } from '../../../test/app'

const [SU, PEER] = [2, 21]
const storeAsText = (key: string, list: unknown[]) => localStorage.setItem(key, JSON.stringify(JSON.stringify(list)))

test('a list of conversations that is stored as text is shown, and stays in this format', async () => {
  await openApp('/pages/login/login', { as: SU })
  const row = { id: PEER, userId: PEER, name: '阿敏', avatar: '/seed/faces/07.jpg', lastMessage: '明天见' }
  storeAsText('chatList', [{ ...row, time: '09:05', sendTime: Date.now(), unreadCount: 1 }, null])
  await withoutNetwork(() => openApp('/pages-lnq/news/news'))
  expect(screenText()).toMatch(/阿敏[^]*未读[^]*明天见/)

  await flush(500)
  await openApp('/pages-lnq/news/news')
  const [stored] = JSON.parse(JSON.parse(localStorage.getItem('chatList')!))
  expect(stored).toMatchObject({ userId: stored.id, avatar: stored.headImage, time: expect.stringMatching(/./) })
})
