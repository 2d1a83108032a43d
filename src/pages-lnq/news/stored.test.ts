/*
 * Checks that the news and chat pages can read lists that storage holds as text, encoded twice.
 * Each test logs in, writes such a list, and opens the page without network, so that what it shows
 * comes from storage.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText, withoutNetwork } from '../../../test/app'

const [SU, PEER] = [2, 21]
const storeAsText = (key: string, list: unknown[]) => localStorage.setItem(key, JSON.stringify(JSON.stringify(list)))

test('a list of conversations that is stored as text is shown, and stays in this format', async () => {
  await openApp('/pages/login/login', { as: SU })
  const row = { id: PEER, userId: PEER, name: '阿敏', avatar: '/seed/faces/07.jpg', lastMessage: '明天见' }
  // The null entry must not keep the valid row from being shown.
  storeAsText('chatList', [{ ...row, time: '09:05', sendTime: Date.now(), unreadCount: 1 }, null])
  await withoutNetwork(() => openApp('/pages-lnq/news/news'))
  expect(screenText()).toMatch(/阿敏[^]*未读[^]*明天见/)

  await flush(500)
  await openApp('/pages-lnq/news/news')
  // Parsing twice fails if the page has saved the list as a plain array, so this also checks the
  // format.
  const [stored] = JSON.parse(JSON.parse(localStorage.getItem('chatList')!))
  expect(stored).toMatchObject({ userId: stored.id, avatar: stored.headImage, time: expect.stringMatching(/./) })
})

test('only the messages of a stored conversation are read, also from text', async () => {
  await openApp('/pages/login/login', { as: SU })
  const [time, message] = [Date.now(), { type: '0', duration: 0, time: Date.now() }]
  // Three of the six entries are messages; the time, the hint and the contact request must not
  // become bubbles.
  storeAsText(`chat_messages_${PEER}`, [
    { id: `time_${time}`, showTime: true, timeStr: '3月7日09:05', time },
    { ...message, id: 6, msgId: 6, content: '几点见？', isSelf: true, status: 'sent' },
    { id: `hint_${time}`, isStoryHint: true, time },
    { id: 'apply_1', type: 'contactApply', content: '想和您交换手机号', isSelf: false, time },
    { ...message, id: 7, msgId: 7, content: '明天见', isSelf: false, status: 'received' },
    { ...message, id: 'msg_1', tmpId: 'msg_1', content: '好的', isSelf: true, status: 'sending' },
  ])
  await withoutNetwork(() => openApp('/pages-lnq/news/chatFrame/chatFrame', { query: { recvId: PEER } }))
  const texts = [...document.querySelectorAll('.bubble')].map(({ textContent }) => textContent?.trim())
  expect(texts).toEqual(['几点见？', '明天见', '好的'])
  // The message stored as sending is the one that can be sent again.
  expect(screenText().match(/重发/g)).toHaveLength(1)
})
