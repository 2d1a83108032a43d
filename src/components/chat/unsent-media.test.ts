/*
 * Checks that a voice message whose sending was interrupted is kept as a file, can be sent again
 * after a restart, and then appears once. Each row combines a kind of conversation with an
 * interruption: no connection, or a session that ends during the upload. Recording and file
 * storage are replaced by fakes, while uploads run the real code unless a test replaces a call.
 */
import { expect, test, vi } from 'vitest'
import { expireSession } from '@/common/session'
import { uploadFile } from '@/common/upload'
import { seededPerson } from '../../../backend/seed/people'
import { userIdIn } from '../../../backend/shared/request/people'
import { flush, openApp, screenText, tap, withoutNetwork } from '../../../test/app'
import { recordVoice } from '../../../test/voice'

vi.mock('@/platform/sound', async (original) => ({
  ...(await original<object>()),
  loadEncoder: async () => {},
  recordSound: async () => ({
    stop: async () => new File([Uint8Array.of(0xff, 0xfb, 0x90, 0)], 'sound.mp3', { type: 'audio/mpeg' }),
    cancel() {},
  }),
}))
/**
 * Hoisted because `vi.mock` factories run before the module's other statements.
 */
const savedFiles = vi.hoisted(() => new Map<string, Blob>())
vi.mock('@/platform/files', async (original) => ({
  ...(await original<object>()),
  async saveUnsentFile(file: Blob) {
    // The path uses the size before the file is added, so the first file is "/saved/0". The next
    // line subtracts 1 to return the same path.
    savedFiles.set(`/saved/${savedFiles.size}`, file)
    return `/saved/${savedFiles.size - 1}`
  },
  savedFile: async (url: string) => savedFiles.get(url),
  removeFile: async (url: string) => void savedFiles.delete(url),
}))

vi.mock('@/common/upload', async (original) => {
  const upload = await original<{ uploadFile: typeof uploadFile }>()
  return { ...upload, uploadFile: vi.fn(upload.uploadFile) }
})

const idOf = (area: 'frs' | 'lnq', person: number) => userIdIn(area, seededPerson(person).id)

/** The session ends while `work` uploads a file. */
async function withExpiryDuringUpload(work: () => Promise<void>) {
  // Fetched before the replacement is set, so that the upload still succeeds. The session ends
  // between the upload and the use of its address, and later uploads behave normally again.
  const upload = vi.mocked(uploadFile).getMockImplementation()!
  vi.mocked(uploadFile).mockImplementationOnce(async (...file) => {
    const url = await upload(...file)
    expireSession()
    return url
  })
  await work()
}
const business = [7, '/pages-frs/message/privateChat', { shenfen: 2, toshenfen: 1 }, 'frs', '发送语音'] as const
const dating = [2, '/pages-lnq/news/chatFrame/chatFrame', {}, 'lnq', '重发'] as const

test.each([
  ['business, without a connection', withoutNetwork, ...business],
  ['dating, without a connection', withoutNetwork, ...dating],
  ['business, until the session ends', withExpiryDuringUpload, ...business],
  ['dating, until the session ends', withExpiryDuringUpload, ...dating],
] as const)('%s: a recording survives a restart and is sent once', async (...row) => {
  const [, interrupted, as, page, roles, area, sendButton] = row
  await openApp('/pages/tabbar/my', { as })
  const peer = idOf(area, area === 'frs' ? 8 : 13)
  const query = { ...roles, author: peer, recvId: peer }
  const recordings = () => document.querySelectorAll('.mine [aria-label="语音5秒"]').length
  await openApp(page, { query })
  await flush(1000)
  // The conversation may already contain recordings of five seconds, so the test compares counts.
  const countBefore = recordings()
  await tap('语音')
  if (screenText().includes('允许')) await tap('允许')
  await interrupted(recordVoice)
  expect(savedFiles.size).toBe(1)

  // Clears the unsent recordings in memory, like a restart.
  expireSession()
  await openApp(page, { as, query })
  await flush(1000)
  await tap(sendButton)
  await flush(1000)
  expect(screenText()).not.toContain(sendButton)
  expect(recordings()).toBe(countBefore + 1)
  // The stored file has to go once the message is sent, or it would stay on the phone.
  expect(savedFiles.size).toBe(0)
})
