import { expect, test } from 'vitest'
import { messageOutbox } from './messageOutbox'

test('a picture for an empty conversation is sent when the connection is ready, and not again if it has arrived', async () => {
  const sent: string[] = []
  const shown: string[] = []
  let isConnected = false
  const outbox = messageOutbox<{ content: string }>({
    storageKey: 'outbox',
    isConnected: () => isConnected,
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
  outbox.removeArrived()
  expect(await outcome).toBe(true)
  expect(await outbox.deliver({ content: 'picture' }, { isUnique: true })).toBe(true)
  expect(sent).toHaveLength(1)
})
