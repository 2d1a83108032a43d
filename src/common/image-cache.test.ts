/*
 * Runs the picture cache against a fake backend and a fake file store. The stubbed `fetch` answers
 * the list requests and records every other URL in `downloads`, while the mocked file functions
 * keep saved files in `files`, from address to content type. Tests set `buildings`, `missing` or
 * `returnsLoginPage`, call `launch` as if the app started, and then compare the downloads with
 * what `kvrImage` returns. Storage and files are reset before each test, but the module and its
 * download queue are shared by all of them.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { removeFile, savedFiles, saveFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { drafts } from './user-storage'

// The hosts are imported constants, so both variables must be set before the dynamic import below
// loads the cache.
vi.stubEnv('VITE_KVR_WEB_HOST', 'https://web.example')
vi.stubEnv('VITE_KVR_FILE_HOST', 'https://files.example')
const { fillImageCache, cachedImage, clearImageCache, kvrImage } = await import('./image-cache')

// Vitest hoists this call above the imports, so the cache and this test get the same mocks.
vi.mock('@/platform/files', () => ({
  untilFilesServed: vi.fn(),
  saveFile: vi.fn(),
  savedFiles: vi.fn(),
  removeFile: vi.fn(),
}))

let buildings: string[]
let banner: string
let downloads: string[]
let missing: string
let files: Map<string, string>
let returnsLoginPage = false

beforeEach(() => {
  localStorage.clear()
  missing = ''
  files = new Map()
  vi.mocked(savedFiles).mockImplementation(async () => files)
  vi.mocked(saveFile).mockImplementation(async ({ type }) => {
    // Each save gets a new address, so a test can tell a fresh copy from the previous one.
    const address = `/saved/${crypto.randomUUID()}`
    files.set(address, type)
    return address
  })
  vi.stubGlobal('fetch', async (url: string) => {
    const answer = (data: unknown) => new Response(JSON.stringify({ code: 200, data }))
    // Only holiday 15 has a picture. For 24 the data is null, and `saveHoliday` then downloads
    // nothing.
    if (url.includes('JieRi')) return answer(url.includes('id=15') ? [{ id: 15, background: banner }] : null)
    // The other two lists, `allImg2` and `allImg3`, contain one empty URL, which `saveList` has to
    // filter out.
    if (url.includes('allImg')) return answer(url.endsWith('allImg') ? buildings : [''])
    downloads.push(url)
    const headers = { 'content-type': returnsLoginPage ? 'text/html' : 'image/png' }
    return new Response('picture', { status: url === missing ? 404 : 200, headers })
  })
})

/**
 * Returns what one start of the app downloads, without the built-in altar pictures, whose paths
 * all contain /static/.
 */
const launch = async () => {
  downloads = []
  await fillImageCache()
  return downloads.filter((url) => !url.includes('/static/'))
}

test('pictures are downloaded once, and again after a change or an error', async () => {
  buildings = ['https://web.example/a/hall.png', 'https://other.example/lang.png']
  banner = 'https://web.example/holidays/banner.png'
  missing = 'https://other.example/lang.png'
  storage.set('lang', 'en')
  // The building loses its folder, from /a/hall.png to /uploads/hall.png, the holiday keeps its
  // path, and the URL on another host stays as it is.
  expect((await launch()).sort()).toEqual([
    'https://files.example/holidays/banner.png',
    'https://files.example/uploads/hall.png',
    'https://other.example/lang.png',
  ])
  expect([kvrImage('lang.png'), storage.get('lang')]).toEqual(['https://other.example/lang.png', 'en'])
  const hall = kvrImage('hall.png')
  expect(hall).toMatch(/^\/saved\//)
  // The 404 left the entry of lang.png without a file, so it is the only one requested again.
  expect(await launch()).toEqual(['https://other.example/lang.png'])

  missing = 'https://files.example/uploads/hall.png'
  buildings = ['https://web.example/new/hall.png']
  // The name hall.png is the same, but its URL differs from the stored one, which triggers a
  // download.
  expect(await launch()).toEqual([missing])
  // An entry is replaced only after a successful download, so the old copy stays visible. It also
  // keeps the old URL, so the next start tries again.
  expect(kvrImage('hall.png')).toBe(hall)
  missing = ''
  expect(await launch()).toHaveLength(1)
  expect(kvrImage('hall.png')).not.toBe(hall)
})

test('without pictures, nothing is downloaded', async () => {
  downloads = []
  expect([cachedImage(''), cachedImage(null)]).toEqual(['', ''])
  await Promise.resolve()
  // `savePicture` stores an entry before it first waits, so even a download that has not started
  // yet would show up in the keys.
  expect([downloads, storage.keys('image:')]).toEqual([[], []])
})

test('nothing is downloaded while the home tab needs the connection', async () => {
  buildings = ['https://other.example/hall.png']
  downloads = []
  let free = () => {}
  const line = new Promise<void>((resolve) => (free = resolve))
  const filled = fillImageCache(() => line)
  // Gives the list requests time to be answered, so that the downloads are held back by `line`
  // alone.
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(downloads).toEqual([])
  free()
  await filled
  expect(downloads).toContain('https://other.example/hall.png')
})

test("login pages of networks aren't saved as pictures, and deleted files are downloaded again", async () => {
  buildings = ['https://other.example/hall.png']
  returnsLoginPage = true
  await launch()
  // The status was 200, but text/html is not a picture, so the entry has no file and the original
  // URL is used.
  expect(kvrImage('hall.png')).toBe(buildings[0])
  returnsLoginPage = false
  await launch()
  const kept = kvrImage('hall.png')
  expect(files.has(kept)).toBe(true)
  // The stored entries still name these files. `forgetMissingFiles` has to notice that they are
  // gone.
  files.clear()
  expect(await launch()).toContain(buildings[0])
  expect(kvrImage('hall.png')).not.toBe(kept)
})

test('clearing the cache keeps recordings and pictures that the user has not sent', async () => {
  // The draft refers to the recording, which makes it one of the user's own files.
  drafts.set('unsent', [{ file: '/saved/recording' }])
  files = new Map(['/saved/recording', '/saved/hall?from=web'].map((url) => [url, 'image/png']))
  await clearImageCache()
  expect(vi.mocked(removeFile).mock.calls).toEqual([['/saved/hall?from=web']])
})
