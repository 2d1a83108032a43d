import type { User } from 'contract/pmz/users'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import { hasChannel, openChannel } from './channel'
import { put, take } from './handover'
import { drafts, own } from './own'
import { begin, end, expire, userId } from './session'

/** The other side of the sockets that the app opens. */
class Line {
  static OPEN = 1
  static all: Line[] = []
  readyState = 1
  onopen?: () => void
  onmessage?: (event: { data: string }) => void
  onclose?: () => void
  sent: string[] = []
  constructor(readonly url: string) {
    Line.all.push(this)
  }
  send = (text: string) => void this.sent.push(text)
  close = () => void (this.readyState = 3)
}

const logIn = (token: string, vqappUserId = '5') => {
  const map = { frsUserId: '1', lnqUserId: '2', pmzUserId: '3', xwUserId: '4', vqappUserId }
  begin({ data: token, map } as unknown as Parameters<typeof begin>[0])
}

beforeEach(() => {
  vi.useFakeTimers()
  localStorage.clear()
  setActivePinia(createPinia())
  Line.all = []
  vi.stubGlobal('WebSocket', Line)
  logIn('first')
})

test('the next user finds nothing of the one before', () => {
  put('shareShipinId', '17')
  own.set('storage_userInfo', { name: '小雨' } as User)
  own.set('chat_messages_17', [])
  storage.set('fontSize', 20)
  const heard = vi.fn()
  openChannel({}, { url: 'ws://x/chat', onFrame: heard, retry: { tries: 3, wait: 1000 } })
  const [line] = Line.all

  logIn('second')
  expect([take('shareShipinId'), userId('kvr')]).toEqual([undefined, '4'])
  expect((['storage_userInfo', 'chat_messages_17', 'fontSize'] as const).map(storage.get)).toEqual(['', '', 20])
  line.onmessage?.({ data: 'for the first user' })
  line.onclose?.()
  vi.advanceTimersByTime(10_000)
  expect(heard).not.toHaveBeenCalled()
  expect(Line.all).toHaveLength(1)
  expect(line.readyState).toBe(3)
  end()
  expect(userId('kvr')).toBe('')
})

test('what was typed before a session expired waits for its writer, and for nobody else', () => {
  const typed = () => ['article_draft', 'mentions7'].map(drafts.get)
  drafts.set('article_draft', '一个小时的文章')
  drafts.set('mentions7', '@小雨 在吗')
  expire()
  logIn('again')
  expect(typed()).toEqual(['一个小时的文章', '@小雨 在吗'])
  expire()
  logIn('other', '6')
  expect(typed()).toEqual(['', ''])
})

test('a handed-over value is taken once, an empty list too', () => {
  put('shareShipinId', '17')
  expect([take('shareShipinId'), take('shareShipinId')]).toEqual(['17', undefined])
})

test('a broken line is tried again, with pauses and not for ever; a new one replaces it', async () => {
  vi.stubGlobal('fetch', async () => new Response())
  const page = {}
  const channel = openChannel(page, {
    url: 'ws://x/chat',
    onFrame() {},
    retry: { tries: 2, wait: 1000 },
    beat: { text: 'ping', every: 500 },
  })
  const breakLine = () => {
    Line.all.at(-1)!.onclose?.()
    return vi.advanceTimersByTimeAsync(1000)
  }
  await breakLine()
  expect(Line.all).toHaveLength(2)
  Line.all[1].onopen?.()
  vi.advanceTimersByTime(1000)
  expect(Line.all[1].sent).toEqual(['ping', 'ping'])
  for (let time = 0; time < 5; time++) await breakLine()
  expect(Line.all).toHaveLength(4)
  expect(hasChannel(page)).toBe(false)

  openChannel(page, { url: 'ws://x/chat', onFrame() {} })
  expect(Line.all[3].readyState).toBe(3)
  channel.close()
  expect(Line.all[4].readyState).toBe(1)
})

test('a line that has died silently is replaced; without a network nothing is tried', () => {
  const lost = vi.fn()
  openChannel({}, { url: 'ws://x/quiet', onFrame() {}, onLost: lost, retry: { tries: Infinity, wait: 1000 } })
  const lines = () => Line.all.filter(({ url }) => url === 'ws://x/quiet')
  lines()[0].onopen?.()
  vi.advanceTimersByTime(50_000)
  lines()[0].onmessage?.({ data: '{}' })
  vi.advanceTimersByTime(50_000)
  expect(lines()).toHaveLength(1)
  vi.advanceTimersByTime(20_000)
  expect(lines()).toHaveLength(2)
  expect([lines()[0].readyState, lost.mock.calls.length]).toEqual([3, 1])

  // Whoever takes the phone out of the pocket writes at once.
  lines()[1].onopen?.()
  vi.advanceTimersByTime(25_000)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(lines()).toHaveLength(3)
  document.dispatchEvent(new Event('visibilitychange'))
  expect(lines()).toHaveLength(3)

  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  lines()[2].onclose?.()
  vi.advanceTimersByTime(600_000)
  expect(lines()).toHaveLength(3)
  network.mockReturnValue(true)
  window.dispatchEvent(new Event('online'))
  expect(lines()).toHaveLength(4)
})
