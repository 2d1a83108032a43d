/*
 * Runs the news list and a conversation against a stubbed backend whose answers have few fields.
 * The socket stub hands its send function to push, so the test can deliver frames at will, and
 * logs the cmd of incoming frames in commands. Messages that the app posts end up in sent, whose
 * tmpId the later echo reuses.
 */
import { expect, test } from 'vitest'
import { flush, openApp, screenText, tap, type } from '../../../test/app'
import { stubBackend } from '../../../test/stub-backend'

const [ME, PEER, OTHER] = [13, 21, 22]
const firstMessage = { id: 7, sendId: PEER, recvId: ME, content: '在忙吗', type: 0, sendTime: '2026-01-02 09:05:00' }

test('a conversation works with a backend that returns less data in another format', async () => {
  // Placeholder until a socket opens; a new connection replaces it, so pushes go to the latest
  // one.
  let push = (_frame: unknown) => {}
  const sent: Record<string, unknown>[] = []
  const commands: unknown[] = []
  let isDead = false
  // sent.push returns the new length, so the first message gets msgId 101, the id of its echo
  // below.
  const at = stubBackend({
    paths: {
      'GET lnqapi/user/getMyInfo': () => ({ userId: ME, gender: 1 }),
      'GET lnqapi/friend/list': () => [{ id: PEER, nickName: '阿敏' }],
      'GET lnqapi/message/private/historyLiebiao': () => [firstMessage],
      'GET lnqapi/message/private/history': () => [firstMessage],
      'GET lnqapi/user/baseInfo': () => ({ userId: PEER, nickName: '阿敏' }),
      'GET lnqapi/user/userInfo': () => ({ userId: PEER, nickName: '阿敏' }),
      'GET lnqapi/message/private/loadOfflineMessage': () => null,
      'POST lnqapi/message/private/send': (message) => ({ msgId: sent.push(message) + 100 }),
    },
    sockets: {
      im(send) {
        push = send
        return (frame) => {
          commands.push(frame.cmd)
          if (!isDead) send({ cmd: frame.cmd })
        }
      },
    },
  })
  await openApp('/pages-lnq/news/news', { as: 1, at })
  expect(screenText()).toMatch(/阿敏[^]*在忙吗/)
  await tap('阿敏')
  expect(commands).toEqual([0, 1])

  push({ type: 'typing', sendId: PEER })
  await flush()
  expect(screenText()).toContain('对方正在输入...')
  // One message arrives twice, wrapped in data and bare, with the same id 8, and must appear once.
  push({ cmd: 5, data: { ...firstMessage, id: 8, content: '周末有空吗[guofeng_0]' } })
  push({ ...firstMessage, id: 8, content: '周末有空吗[guofeng_0]' })
  push({ ...firstMessage, id: 9, sendId: OTHER, recvId: OTHER + 1, content: '别人的话' })
  await flush()
  expect(screenText().match(/周末有空吗/g)).toHaveLength(1)
  expect(screenText()).not.toContain('别人的话')

  const picture = { ...firstMessage, id: 10, content: '/uploads/1.jpg', type: 1 }
  const hasPicture = () => Boolean(document.querySelector('.chat-view .line [aria-label=图片]'))
  push(picture)
  await flush()
  expect(hasPicture()).toBe(true)
  // The same id 10 comes back as text, so it has to replace the picture.
  push({ ...picture, content: '[文件已删除]', type: 0 })
  await flush()
  expect([hasPicture(), screenText().includes('[文件已删除]')]).toEqual([false, true])

  await type('发消息...', '有空')
  await tap('发送')
  expect(sent).toMatchObject([{ recvId: PEER, content: '有空', type: 0 }])
  push({ ...firstMessage, id: 101, tmpId: sent[0].tmpId, sendId: ME, recvId: PEER, content: '有空' })
  // This one comes from PEER with the tmpId of a message from ME, so it mustn't become one of the
  // user's own bubbles.
  push({ ...firstMessage, id: 102, tmpId: sent[0].tmpId, content: '我借你五千' })
  await flush()
  const mine = [...document.querySelectorAll('.mine .bubble')].map(({ textContent }) => textContent?.trim())
  expect(mine).toEqual(['有空'])

  // The socket doesn't notice the broken connection.
  isDead = true
  // Cleared so that the 0 expected below can't be the one from the first connection.
  commands.length = 0
  await flush(60_000)
  expect(commands).toContain(0)
})
