import { join } from 'node:path'
import { area } from '../shared/request/area'
import { openPicture } from '../shared/request/pictures'
import { fileAt, ownFile, withoutHost } from '../shared/request/uploads'
import { keptFor } from '../shared/store/kept-for'

const { on } = area('lnq')

/** A picture that somebody has uploaded, or one that comes with the app. */
const pictureAt = (address: string) =>
  openPicture(address.startsWith('/uploads/') ? fileAt(address) : join('public', address))

const DAY = 24 * 3600_000
const verdicts = keptFor<boolean>(DAY)
/** What was found before; nothing where nobody has looked yet. */
export const knownPortrait = (address: string) => verdicts.get(address)

const SMALLEST_SIDE = 200
const SIDE = 32
/** So much of the middle has the colour of skin where somebody looks out of a picture. */
const LEAST_SKIN = 0.15

/** Whether a picture may be a head image: large enough, with somebody in its middle. */
export async function isPortrait(address: string): Promise<boolean> {
  const known = verdicts.get(address)
  if (known !== undefined) return known
  const isOne = (await skinIn(address).catch(() => 0)) >= LEAST_SKIN
  verdicts.set(address, isOne)
  return isOne
}
async function skinIn(address: string): Promise<number> {
  const picture = pictureAt(address)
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
on('GET user/renxiangshenhe', ({ data }) => {
  const address = ownFile(withoutHost(String(data.imgUrl)))
  return address ? isPortrait(address) : false
})

const blurred = keptFor<string>(DAY)
/** What a locked picture shows: a handful of colours, in the address itself. Empty for a file that nobody can draw. */
export async function blurredPicture(address: string): Promise<string> {
  const known = blurred.get(address)
  if (known) return known
  const drawing = pictureAt(address).resize(12, 16, { fit: 'cover' }).blur(1).webp({ quality: 40 })
  const picture = await drawing.toBuffer().catch(() => undefined)
  if (!picture) return ''
  const text = `data:image/webp;base64,${picture.toString('base64')}`
  blurred.set(address, text)
  return text
}
