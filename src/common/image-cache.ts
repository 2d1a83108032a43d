import { downloadFile } from '@/platform/network'
import { removeFile, untilFilesServed, savedFiles, saveFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { drafts, userStorage } from './user-storage'
import { KVR_FILE_HOST, KVR_WEB_HOST, RITE_IMAGE_HOST } from '@/utils/base-url'
import { requsetKvr } from '@/utils/requset'

const jisiyemian = {
  jisiyouhu: '/static/jisi/youhu.png',
  jisideng: '/static/jisi/jisi-deng.png',
  jisilu: '/static/jisi/jisi-lu.png',
  jisipan: '/static/jisi/jisi-pan2.png',
  fanshanshui: '/static/fanshanshui.png',
  pmznv: '/static/gif/nv.gif',
  pmznan: '/static/gif/nan.gif',
}

interface Entry {
  /** The original URL. If it changes, the picture is downloaded again. */
  url: string
  file: string
}
declare module '@/platform/storage' {
  interface Stored {
    [image: `image:${string}`]: Entry
  }
}
// With a prefix, names from a server can't overwrite other keys.
const keyOf = (name: string) => `image:${name}` as const

/**
 * Returns the URL of a picture's saved copy, or its original URL. Returns an empty string if the picture is unknown.
 */
export function kvrImage(name: string): string {
  const entry = storage.get(keyOf(name))
  return entry ? entry.file || entry.url : ''
}

export const onFileHost = (url: string) =>
  KVR_WEB_HOST && url.startsWith(KVR_WEB_HOST + '/') ? KVR_FILE_HOST + url.slice(KVR_WEB_HOST.length) : url
/** The file host has the web host's pictures in /uploads, except those of holidays. */
function sourceOf(url: string, isHoliday: boolean) {
  const urlOnFileHost = onFileHost(url)
  return isHoliday || urlOnFileHost === url ? urlOnFileHost : `${KVR_FILE_HOST}/uploads/${url.split('/').at(-1)}`
}

/** Networks that need a login return an HTML page instead of the picture, with a success status. */
const isPicture = (type?: string) => Boolean(type?.startsWith('image/'))
/** Forgets damaged or missing files, so that their pictures are downloaded again. */
async function forgetMissingFiles() {
  const files = await savedFiles().catch(() => undefined)
  for (const key of files ? storage.keys('image:') : []) {
    const { url, file } = storage.get(key) as Entry
    if (file && !isPicture(files!.get(file))) storage.set(key, { url, file: '' } satisfies Entry)
  }
}

/** Pictures are downloaded one after another, to leave bandwidth for the visible page. */
let queue: Promise<unknown> = Promise.resolve()
let untilIdle = async () => {}

async function savePicture(name: string, url: string, isHoliday = false) {
  const storedEntry = storage.get(keyOf(name))
  if (storedEntry && storedEntry.url === url && storedEntry.file) return
  // Uses the original URL until the download has finished.
  if (!storedEntry) storage.set(keyOf(name), { url, file: '' } satisfies Entry)
  const source = sourceOf(url, isHoliday)
  const download = queue.then(untilIdle).then(() => downloadFile(source).catch(() => undefined))
  queue = download
  const response = await download
  if (response?.statusCode !== 200 || !isPicture(response.file.type)) return
  await untilFilesServed()
  storage.set(keyOf(name), { url, file: await saveFile(response.file, source) } satisfies Entry)
}

/**
 * Returns the URL of the saved copy or, if there is none, the original URL. Unknown pictures are also saved for the
 * next time.
 */
export function cachedImage(url?: string | null): string {
  if (!url) return ''
  const name = url.split('/').at(-1)!
  const savedUrl = kvrImage(name)
  if (!savedUrl) void savePicture(name, url)
  return savedUrl || url
}

export const altarImage = (name: keyof typeof jisiyemian) => kvrImage(name) || RITE_IMAGE_HOST + jisiyemian[name]

const lists = {
  buildings: () => requsetKvr({ url: 'background/allImg', method: 'GET' }),
  offerings: () => requsetKvr({ url: 'background/allImg2', method: 'GET' }),
  riteDays: () => requsetKvr({ url: 'background/allImg3', method: 'GET', data: { ji_si_tang_id: '' } }),
}
async function saveList(name: keyof typeof lists) {
  const { data } = await lists[name]()
  await Promise.all((data ?? []).filter(Boolean).map((url) => savePicture(url.split('/').at(-1)!, url)))
}

async function saveHoliday(id: string, name: string) {
  const { data } = await requsetKvr({ url: 'JieRi/queryJieRiImg', method: 'GET', data: { ji_si_tang_id: '', id } })
  const url = data?.find((holiday) => String(holiday.id) === id)?.background
  if (url) await savePicture(name, url, true)
}

/**
 * Saves the pictures of the family-roots mini-app, so that they also appear offline. Each download first waits for
 * `whenIdle`.
 */
export async function fillImageCache(whenIdle = async () => {}) {
  untilIdle = whenIdle
  await forgetMissingFiles()
  return Promise.allSettled([
    saveHoliday('15', 'laohuangli'),
    saveHoliday('24', 'xuanzhuanimg'),
    saveList('buildings'),
    saveList('riteDays'),
    ...Object.entries(jisiyemian).map(([name, path]) => savePicture(name, RITE_IMAGE_HOST + path)),
    saveList('offerings'),
  ])
}

/** Deletes all saved files except the user's own, such as pictures in drafts. */
export async function clearImageCache() {
  for (const key of storage.keys('image:')) storage.remove(key)
  const ownFiles = [...drafts.files(), ...userStorage.files()]
  const urls = [...(await savedFiles()).keys()]
  await Promise.all(urls.filter((url) => !ownFiles.includes(url)).map((url) => removeFile(url)))
}
