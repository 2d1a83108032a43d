import { downloadFile } from '@/platform/network'
import { filesServed, removeAllFiles, savedFiles, saveFile } from '@/platform/files'
import { storage } from '@/platform/storage'
import { KVR_FILE_HOST, KVR_WEB_HOST, RITE_IMAGE_HOST } from '@/utils/base-url'
import { requsetKvr } from '@/utils/requset'

/** Drawn by every altar: fetched once and kept. */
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
  /** Where the picture came from: another address means another picture. */
  url: string
  file: string
}
declare module '@/platform/storage' {
  interface Stored {
    [image: `image:${string}`]: Entry
  }
}
// Names come from a server, so they get a place of their own in the store.
const keyOf = (name: string) => `image:${name}` as const

/** The saved copy of a family-roots picture, else its address, else nothing. */
export function kvrImage(name: string): string {
  const entry = storage.get(keyOf(name))
  return entry ? entry.file || entry.url : ''
}

/** Pictures that name the web host lie on the file host. */
export const onFileHost = (url: string) =>
  KVR_WEB_HOST && url.startsWith(KVR_WEB_HOST + '/') ? KVR_FILE_HOST + url.slice(KVR_WEB_HOST.length) : url
/** Only those of faces and holidays keep their folders there. */
function sourceOf(url: string, isHoliday: boolean) {
  const moved = onFileHost(url)
  return isHoliday || moved === url ? moved : `${KVR_FILE_HOST}/uploads/${url.split('/').at(-1)}`
}

/** A network that wants a login answers with a page of its own, as a success. */
const isPicture = (type?: string) => Boolean(type?.startsWith('image/'))
/** What is no picture, or no longer there, is shown from its address until it is fetched anew. */
async function forgetLost() {
  const files = await savedFiles().catch(() => undefined)
  for (const key of files ? storage.keys('image:') : []) {
    const { url, file } = storage.get(key) as Entry
    if (file && !isPicture(files!.get(file))) storage.set(key, { url, file: '' } satisfies Entry)
  }
}

/** One download after the other: the screen that is open needs the line too. */
let queue: Promise<unknown> = Promise.resolve()
let lineFree = async () => {}

async function keep(name: string, url: string, isHoliday = false) {
  const known = storage.get(keyOf(name))
  if (known && known.url === url && known.file) return
  // Until the copy is there, the address itself shows the picture.
  if (!known) storage.set(keyOf(name), { url, file: '' } satisfies Entry)
  const source = sourceOf(url, isHoliday)
  const download = queue.then(lineFree).then(() => downloadFile(source).catch(() => undefined))
  queue = download
  const answer = await download
  // The new address is noted with the new file only, so that a failed download is tried again at the next start.
  if (answer?.statusCode !== 200 || !isPicture(answer.file.type)) return
  await filesServed()
  storage.set(keyOf(name), { url, file: await saveFile(answer.file, source) } satisfies Entry)
}

/** A picture of the family-roots backend by its address. One that isn't kept yet is from then on. */
export function keptImage(url?: string | null): string {
  if (!url) return ''
  const name = url.split('/').at(-1)!
  const kept = kvrImage(name)
  if (!kept) void keep(name, url)
  return kept || url
}

/** Where what all altars have is shown from. */
export const altarImage = (name: keyof typeof jisiyemian) => kvrImage(name) || RITE_IMAGE_HOST + jisiyemian[name]

const lists = {
  buildings: () => requsetKvr({ url: 'background/allImg', method: 'GET' }),
  offerings: () => requsetKvr({ url: 'background/allImg2', method: 'GET' }),
  riteDays: () => requsetKvr({ url: 'background/allImg3', method: 'GET', data: { ji_si_tang_id: '' } }),
}
async function keepList(name: keyof typeof lists) {
  const { data } = await lists[name]()
  await Promise.all((data ?? []).filter(Boolean).map((url) => keep(url.split('/').at(-1)!, url)))
}

async function keepHoliday(id: string, name: string) {
  const { data } = await requsetKvr({ url: 'JieRi/queryJieRiImg', method: 'GET', data: { ji_si_tang_id: '', id } })
  const url = data?.find((holiday) => String(holiday.id) === id)?.background
  if (url) await keep(name, url, true)
}

/**
 * Copies what the family-roots screens draw onto the device, so that they show at once and without a network.
 * Each download waits until the line is free; until then the pictures' addresses are known.
 */
export async function fillImageCache(whenFree = async () => {}) {
  lineFree = whenFree
  await forgetLost()
  return Promise.allSettled([
    keepHoliday('15', 'laohuangli'),
    keepHoliday('24', 'xuanzhuanimg'),
    keepList('buildings'),
    keepList('riteDays'),
    ...Object.entries(jisiyemian).map(([name, path]) => keep(name, RITE_IMAGE_HOST + path)),
    keepList('offerings'),
  ])
}

/** Takes all copies off the device; they come back with the next start. */
export async function clearImageCache() {
  for (const key of storage.keys('image:')) storage.remove(key)
  await removeAllFiles()
}
