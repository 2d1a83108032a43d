import { join } from 'node:path'
import type { Sharp } from 'sharp'
import { area } from '../shared/request/area'
import { decodePicture } from '../shared/request/pictures'
import type { Requester } from '../shared/request/queues'
import { filePathOf, localFile, removeHosts } from '../shared/request/uploads'
import { expiringMap } from '../shared/store/expiring-map'

const { route } = area('lnq')

const DAY = 24 * 3600_000
/** Returns the path of an uploaded picture or of one that belongs to the app. */
const pathOf = (address: string) => (/^\/uploads\/[^/]/.test(address) ? filePathOf(address) : join('public', address))
const SMALLEST_SIDE = 200
const SMALL = { width: SMALLEST_SIDE, height: SMALLEST_SIDE, fit: 'outside', withoutEnlargement: true } as const
/**
 * Creates a check for pictures that caches results for a day. `otherwise` is the result for a file that can't be drawn.
 * Other failures reject and aren't cached.
 */
function looks<T>(look: (picture: Sharp) => Promise<T>, otherwise: T) {
  const known = expiringMap<{ told: Promise<T>; found?: T }>(DAY)
  async function lookAt(address: string, requester: Requester, ownerId?: string) {
    const picture = await decodePicture({ file: pathOf(address), colours: 'srgb', size: SMALL }, requester, ownerId)
    return picture ? look(picture).catch(() => otherwise) : otherwise
  }
  function at(address: string, requester: Requester, ownerId?: string): Promise<T> {
    const begun = known.get(address)?.told
    if (begun) return begun.catch(() => at(address, requester, ownerId))
    const one: { told: Promise<T>; found?: T } = { told: lookAt(address, requester, ownerId) }
    known.set(address, one)
    one.told.then(
      (found) => (one.found = found),
      () => known.delete(address),
    )
    return one.told
  }
  return { known: (address: string) => known.get(address)?.found, at }
}

const SIDE = 32
/** Minimum share of skin colour in the centre of a portrait. */
const LEAST_SKIN = 0.15

async function skinIn(picture: Sharp): Promise<number> {
  const { width = 0, height = 0 } = await picture.metadata()
  if (Math.min(width, height) < SMALLEST_SIDE) return 0
  const half = SMALLEST_SIDE / 2
  const left = Math.floor((width - half) / 2)
  const top = Math.floor((height - half) / 2)
  const pixels = await picture.extract({ left, top, width: half, height: half }).resize(SIDE).raw().toBuffer()
  let skin = 0
  for (let at = 0; at < pixels.length; at += 3) {
    const [red, green, blue] = pixels.subarray(at, at + 3)
    if (red > 60 && red > green && green > blue && red - blue > 15 && red - green < 90) skin++
  }
  return skin / SIDE ** 2
}
/** Whether a picture can be used as a profile picture: large enough and with a person in the centre. */
export const portraits = looks(async (picture) => (await skinIn(picture)) >= LEAST_SKIN, false)
route('GET user/renxiangshenhe', (call) => {
  const address = localFile(removeHosts(String(call.data.imgUrl)))
  return address ? portraits.at(address, call) : false
})

/** Returns a blurred picture as a small data URL, or an empty string if the file isn't a picture. */
export const blurred = looks(async (picture) => {
  const drawn = await picture.resize(12, 16, { fit: 'cover' }).blur(1).webp({ quality: 40 }).toBuffer()
  return `data:image/webp;base64,${drawn.toString('base64')}`
}, '')
