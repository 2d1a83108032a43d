import { join } from 'node:path'
import type { Sharp } from 'sharp'
import { area } from '../shared/request/area'
import { decodePicture } from '../shared/request/pictures'
import type { Requester } from '../shared/request/queues'
import { filePathOf, localFile, removeHosts } from '../shared/request/uploads'
import { expiringMap } from '../shared/store/expiring-map'

const { route } = area('lnq')

const DAY = 24 * 3600_000
/** Returns the path of a picture, which is either an upload or a file of the app. */
const pathOf = (url: string) => (/^\/uploads\/[^/]/.test(url) ? filePathOf(url) : join('public', url))
const MIN_SIDE = 200
const RESIZE_OPTIONS = { width: MIN_SIDE, height: MIN_SIDE, fit: 'outside', withoutEnlargement: true } as const
/**
 * Caches the result of `compute` for each picture for a day. `fallback` is the result for files that aren't pictures.
 */
function cachedResults<T>(compute: (picture: Sharp) => Promise<T>, fallback: T) {
  const cache = expiringMap<{ promise: Promise<T>; value?: T }>(DAY)
  async function load(url: string, requester: Requester, ownerId?: string) {
    const picture = await decodePicture(
      { file: pathOf(url), colours: 'srgb', size: RESIZE_OPTIONS },
      requester,
      ownerId,
    )
    return picture ? compute(picture).catch(() => fallback) : fallback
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

const SAMPLE_SIDE = 32
/** Minimum share of skin colour in the centre of a profile picture. */
const MIN_SKIN = 0.15

async function skinShare(picture: Sharp): Promise<number> {
  const { width = 0, height = 0 } = await picture.metadata()
  if (Math.min(width, height) < MIN_SIDE) return 0
  const half = MIN_SIDE / 2
  const left = Math.floor((width - half) / 2)
  const top = Math.floor((height - half) / 2)
  const pixels = await picture.extract({ left, top, width: half, height: half }).resize(SAMPLE_SIDE).raw().toBuffer()
  let skin = 0
  for (let offset = 0; offset < pixels.length; offset += 3) {
    const [red, green, blue] = pixels.subarray(offset, offset + 3)
    if (red > 60 && red > green && green > blue && red - blue > 15 && red - green < 90) skin++
  }
  return skin / SAMPLE_SIDE ** 2
}
/** Whether pictures can be used as profile pictures. */
export const portraits = cachedResults(async (picture) => (await skinShare(picture)) >= MIN_SKIN, false)
route('GET user/renxiangshenhe', (request) => {
  const url = localFile(removeHosts(String(request.data.imgUrl)))
  return url ? portraits.get(url, request) : false
})

/** Small blurred versions of pictures, as data URLs. Empty strings for files that aren't pictures. */
export const blurred = cachedResults(async (picture) => {
  const thumbnail = await picture.resize(12, 16, { fit: 'cover' }).blur(1).webp({ quality: 40 }).toBuffer()
  return `data:image/webp;base64,${thumbnail.toString('base64')}`
}, '')
