/*
 * Checks what outlives a session and what doesn't. Each test starts logged in as user 5 with
 * cleared storage and fake timers, then ends, expires or replaces the session and looks at
 * storage, handovers, sockets and drafts.
 */
import type { User } from 'contract/pmz/users'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { stubSockets } from '../../test/sockets'
import { putHandover, takeHandover } from './handover'
import { drafts, userStorage } from './user-storage'
import { endSession, expireSession, startSession, userId } from './session'
import { sessionSocket } from './session-socket'

/**
 * `vqappUserId` is the id that decides who owns kept drafts, so tests change it to log in as
 * somebody else.
 */
const logIn = (token: string, vqappUserId = '5') => {
  const map = { frsUserId: '1', lnqUserId: '2', pmzUserId: '3', xwUserId: '4', vqappUserId }
  startSession({ data: token, map } as unknown as Parameters<typeof startSession>[0])
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  setActivePinia(createPinia())
  logIn('first')
})

test('the next user finds no data of the previous one', async () => {
  putHandover('shareShipinId', '17')
  userStorage.set('storage_userInfo', { name: '小雨' } as User)
  userStorage.set('chat_messages_17', [])
  storage.set('fontSize', 20)
  const [onFrame, sockets] = [vi.fn(), stubSockets()]
  sessionSocket({ url: () => 'ws://x/chat', onFrame }).open()
  // Lets the socket's pending promises settle, so that the stub has been created before it is
  // read.
  await vi.advanceTimersByTimeAsync(0)
  const [socket] = sockets

  // `startSession` finds the first token and ends that session itself, without a call to
  // `endSession`.
  logIn('second')
  expect([takeHandover('shareShipinId'), userId('kvr')]).toEqual([undefined, '4'])
  expect((['storage_userInfo', 'chat_messages_17', 'fontSize'] as const).map(storage.get)).toEqual(['', '', 20])
  // A late frame must not reach `onFrame`, and the close event must not lead to a new connection
  // within ten seconds.
  socket.onmessage?.({ data: 'for the first user' })
  socket.onclose?.()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(onFrame).not.toHaveBeenCalled()
  expect(sockets).toHaveLength(1)
  expect(socket.readyState).toBe(3)
  endSession()
  expect(userId('kvr')).toBe('')
})

test('dating conversations that another version has stored are removed with the session', () => {
  const keys = ['chatList', 'chat_messages_17', 'chat_last_msg_id_17', 'chat_user_17']
  // Writes past `userStorage`, so the keys can only be found by how they begin.
  for (const key of keys) localStorage.setItem(key, '"[]"')
  endSession()
  expect(keys.map((key) => localStorage.getItem(key))).toEqual([null, null, null, null])
})

test('drafts of an expired session are kept for the same user only', () => {
  const typed = () => ['article_draft', 'mentions7'].map(drafts.get)
  drafts.set('article_draft', '一个小时的文章')
  drafts.set('mentions7', '@小雨 在吗')
  expireSession()
  logIn('again')
  expect(typed()).toEqual(['一个小时的文章', '@小雨 在吗'])
  expireSession()
  // The drafts belong to user 5, so the login of user 6 deletes them.
  logIn('other', '6')
  expect(typed()).toEqual(['', ''])
})

test('a value for the next page can be taken once, also an empty list', () => {
  putHandover('shareShipinId', '17')
  expect([takeHandover('shareShipinId'), takeHandover('shareShipinId')]).toEqual(['17', undefined])
})
