import { join } from 'node:path'
import type { Sharp } from 'sharp'
import { area } from '../shared/request/area'
import { decodePicture } from '../shared/request/pictures'
import { processFor } from '../shared/request/processes'
import { fairQueue, type Requester } from '../shared/request/queues'
import { filePathOf, localFile, removeHosts } from '../shared/request/uploads'
import { expiringMap } from '../shared/store/expiring-map'

const { route } = area('lnq')

const DAY = 24 * 3600_000
/** Returns the path of a picture, which is either an upload or a file of the app. */
const pathOf = (url: string) => (/^\/uploads\/[^/]/.test(url) ? filePathOf(url) : join('public', url))
const MIN_SIDE = 200
const SIZE = 320
const RESIZE_OPTIONS = { width: SIZE, height: SIZE, fit: 'outside', withoutEnlargement: true } as const
/**
 * Caches the result of `compute` for each picture for a day. `fallback` is the result for files that aren't pictures.
 */
function cachedResults<T>(compute: (picture: Sharp, requester: Requester) => Promise<T>, fallback: T) {
  const cache = expiringMap<{ promise: Promise<T>; value?: T }>(DAY)
  async function load(url: string, requester: Requester, ownerId?: string) {
    const picture = await decodePicture(
      { file: pathOf(url), colours: 'srgb', size: RESIZE_OPTIONS },
      requester,
      ownerId,
    )
    return picture ? compute(picture, requester) : fallback
  }
  function get(url: string, requester: Requester, ownerId?: string): Promise<T> {
    const pending = cache.get(url)?.promise
    if (pending) return pending.catch(() => get(url, requester, ownerId))
    const entry: { promise: Promise<T>; value?: T } = { promise: load(url, requester, ownerId) }
    cache.set(url, entry)
    entry.promise.then(
      (value) => (entry.value = value),
      () => cache.delete(url),
    )
    return entry.promise
  }
  return { cached: (url: string) => cache.get(url)?.value, get }
}

/** Maximum time for a portrait, in ms. The first one takes longer, as the models are loaded. */
const TIMEOUT_MS = 20_000
const hasFace = processFor<{ pixels: Buffer; width: number; height: number }, boolean | null>(
  join(import.meta.dirname, 'faces.mts'),
  TIMEOUT_MS,
)
/** The time in this queue doesn't count. */
const enqueue = fairQueue()
/** Whether pictures can be used as profile pictures. If the face detector fails, they can. */
export const portraits = cachedResults(async (picture, requester) => {
  const { data: pixels, info } = await picture.raw().toBuffer({ resolveWithObject: true })
  const { width, height } = info
  if (Math.min(width, height) < MIN_SIDE) return false
  return (await enqueue(requester, () => hasFace({ pixels, width, height }).catch(() => true))) ?? true
}, false)
route('GET user/renxiangshenhe', (request) => {
  const url = localFile(removeHosts(String(request.data.imgUrl)))
  return url ? portraits.get(url, request) : false
})

/** Small blurred versions of pictures, as data URLs. Empty strings for files that aren't pictures. */
export const blurred = cachedResults(async (picture) => {
  const thumbnail = await picture.resize(12, 16, { fit: 'cover' }).blur(1).webp({ quality: 40 }).toBuffer()
  return `data:image/webp;base64,${thumbnail.toString('base64')}`
}, '')
