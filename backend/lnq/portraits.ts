import { join } from 'node:path'
import type { Sharp } from 'sharp'
import { area } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { inTurn, unpack } from '../shared/request/pictures'
import { fileAt, ownFile, withoutHost } from '../shared/request/uploads'
import { keptFor } from '../shared/store/kept-for'

const { on } = area('lnq')

const DAY = 24 * 3600_000
/** A picture that somebody has uploaded, or one that comes with the app. */
const pathOf = (address: string) => (/^\/uploads\/[^/]/.test(address) ? fileAt(address) : join('public', address))
/** What a look at a picture tells, or `otherwise` where nobody can draw it. Each is looked at once a day. */
function looks<T>(look: (picture: Sharp) => Promise<T>, otherwise: T) {
  const known = keptFor<T>(DAY)
  const lookAt = (address: string) =>
    unpack(pathOf(address), async (picture) => {
      const found = known.get(address) ?? (await look(picture).catch(() => otherwise))
      known.set(address, found)
      return found
    })
  return {
    known: known.get,
    at: async (address: string, me: Person) => known.get(address) ?? inTurn(me, () => lookAt(address)),
  }
}

const SMALLEST_SIDE = 200
const SIDE = 32
/** So much of the middle has the colour of skin where somebody looks out of a picture. */
const LEAST_SKIN = 0.15

async function skinIn(picture: Sharp): Promise<number> {
  const { width = 0, height = 0 } = await picture.metadata()
  const side = Math.min(width, height)
  if (side < SMALLEST_SIDE) return 0
  const half = Math.floor(side / 2)
  const left = Math.floor((width - half) / 2)
  const top = Math.floor((height - half) / 2)
  const middle = picture.extract({ left, top, width: half, height: half }).resize(SIDE, SIDE, { fit: 'fill' })
  const pixels = await middle.toColourspace('srgb').removeAlpha().raw().toBuffer()
  let skin = 0
  for (let at = 0; at < pixels.length; at += 3) {
    const [red, green, blue] = pixels.subarray(at, at + 3)
    if (red > 60 && red > green && green > blue && red - blue > 15 && red - green < 90) skin++
  }
  return skin / SIDE ** 2
}
/** Whether a picture may be a head image: large enough, with somebody in its middle. */
export const portraits = looks(async (picture) => (await skinIn(picture)) >= LEAST_SKIN, false)
on('GET user/renxiangshenhe', ({ me, data }) => {
  const address = ownFile(withoutHost(String(data.imgUrl)))
  return address ? portraits.at(address, me) : false
})

/** What a locked picture shows: a handful of colours, in the address itself. Empty for a file that nobody can draw. */
export const blurred = looks(async (picture) => {
  const drawn = await picture.resize(12, 16, { fit: 'cover' }).blur(1).webp({ quality: 40 }).toBuffer()
  return `data:image/webp;base64,${drawn.toString('base64')}`
}, '')
