/*
 * Drives `messageOutbox` with hand-written callbacks instead of a socket and a conversation, so
 * that each test decides when a connection stands and which messages are shown. Both tests count
 * what reaches `transmit`.
 */
import { expect, test, vi } from 'vitest'
import { messageOutbox } from './messageOutbox'

test('a picture for an empty conversation is sent when the connection is ready, and not again if it has arrived', async () => {
  const sent: string[] = []
  const shown: string[] = []
  let isConnected = false
  const outbox = messageOutbox<{ content: string }>({
    storageKey: 'outbox',
    isConnected: () => isConnected,
    isUpToDate: () => true,
    transmit: ({ content }) => void sent.push(content),
    reconnect() {},
    lastId: () => '',
    isShown: ({ content }) => shown.includes(content),
    onLateArrival() {},
  })
  const outcome = outbox.deliver({ content: 'picture' }, { isUnique: true })
  isConnected = true
  outbox.sendNew()
  expect(sent).toEqual(['picture'])
  shown.push('picture')
  // The unique picture now counts as shown, which resolves the pending call. The second `deliver`
  // then returns before it touches the outbox.
  outbox.removeArrived()
  expect(await outcome).toBe(true)
  expect(await outbox.deliver({ content: 'picture' }, { isUnique: true })).toBe(true)
  expect(sent).toHaveLength(1)
})

test('a message that may have arrived is sent again only when the conversation is up to date', async () => {
  vi.useFakeTimers()
  let count = 0
  let isUpToDate = true
  const outbox = messageOutbox<{ content: string }>({
    storageKey: 'outbox',
    isConnected: () => true,
    isUpToDate: () => isUpToDate,
    transmit: () => void count++,
    reconnect: () => outbox.noteClosed(),
    lastId: () => '1',
    isShown: () => false,
    onLateArrival() {},
  })
  const outcome = outbox.deliver({ content: '好' })
  await vi.advanceTimersByTimeAsync(6000)
  expect(await outcome).toBe(false)
  // The failed message is still in the outbox with `after` set to '1'. While the conversation
  // isn't up to date, `deliver` therefore holds it back, and `count` stays 1.
  isUpToDate = false
  void outbox.deliver({ content: '好' })
  expect(count).toBe(1)
  outbox.resendWaiting()
  // The timeout cleared `sentItems` through `reconnect`, so the first call sends again. This
  // second call finds the message there and skips it.
  outbox.resendWaiting()
  expect(count).toBe(2)
})
