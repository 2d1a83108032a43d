import type { AltarState, RiteRecord } from 'contract/kvr/rites'
import { authorOf } from '../shared/request/people'
import { between, not, oneOf, table, type Match, type Row } from '../shared/store'
import { timeText } from '../shared/time/times'
import { markRiteUnseen, wasRemoved } from './members'

/** Where an offering is placed on the altar. */
export type AltarPlace = 'plate' | 'front' | 'brazier' | 'lamp' | 'candle' | 'incense'
const LIGHT_PLACES: AltarPlace[] = ['lamp', 'candle', 'incense']

interface Offering extends Row {
  altarId: string
  place: AltarPlace
  icon: string
  endsAt: number
}
const offerings = table<Offering>('offerings', 'altarId')

/** Items that a user has offered at an altar together. `message` is a eulogy, which the user can add afterwards. */
interface Rite extends Row {
  personId: string
  altarId: string
  hallId: string
  /** Id of the order, empty for free offerings. */
  orderId: string
  item: string
  message: string
}
export const rites = table<Rite>('rites', 'altarId', 'hallId', 'orderId', 'personId')
rites.keepAfterDeletion()

export interface OfferedItem {
  place: AltarPlace
  name: string
  icon: string
  count: number
  /** How long each item stays on the altar. */
  hours: number
}
const HOUR = 3600_000

export const describeItems = (items: Pick<OfferedItem, 'name' | 'count'>[]) =>
  items.map(({ name, count }) => (count > 1 ? `${name}×${count}` : name)).join('、')

export function holdRite(
  { altarId, hallId, personId, orderId = '' }: Pick<Rite, 'altarId' | 'hallId' | 'personId'> & { orderId?: string },
  items: OfferedItem[],
  time = Date.now(),
) {
  for (const { place, icon, count, hours } of items) {
    if (LIGHT_PLACES.includes(place)) {
      const burnsUntil = Math.max(time, ...currentOfferings({ altarId, place }, time).map(({ endsAt }) => endsAt))
      offerings.add({ altarId, place, icon, endsAt: burnsUntil + count * hours * HOUR, createdAt: time })
      continue
    }
    for (let piece = 0; piece < count; piece++)
      offerings.add({ altarId, place, icon, endsAt: time + hours * HOUR, createdAt: time })
  }
  markRiteUnseen(hallId, personId)
  return rites.add({ altarId, hallId, personId, orderId, item: describeItems(items), message: '', createdAt: time })
}

const currentOfferings = (match: Match<Offering>, time = Date.now()) =>
  offerings.find({ ...match, endsAt: between(time + 1, Infinity) })

export function offeringsAt(altarId: string) {
  const all = currentOfferings({ altarId })
  const offeringsOn = (place: AltarPlace) => all.filter((offering) => offering.place === place)
  const iconsOn = (place: AltarPlace) => offeringsOn(place).map(({ icon }) => ({ icon }))
  const burnTimesOn = (place: AltarPlace) =>
    offeringsOn(place).map(({ createdAt, endsAt }) => ({
      kaishiTime: Math.floor(createdAt / 1000),
      jieshuTime: Math.floor(endsAt / 1000),
    }))
  const [candles, incense] = [burnTimesOn('candle'), burnTimesOn('incense')]
  return {
    changMingDengEndTime: offeringsOn('lamp').length ? 1 : 0,
    laZhuEndTime: candles.length ? 1 : 0,
    jsItemsLaZhu: candles,
    jsItemsX: incense.length ? incense : null,
    // Newest first, as only some of them fit on the plates.
    jsItems: iconsOn('plate').reverse(),
    jsItemYJ: iconsOn('front'),
    jsItemsRS: offeringsOn('brazier').map(({ icon, endsAt }) => ({ icon, endTime: endsAt - Date.now() })),
  } satisfies Partial<AltarState>
}

/** Maximum number of listed offerings without a eulogy. */
const MAX_RITES = 300
/** Lists matching offerings, newest first. Hides names and eulogies of users who were removed from the hall. */
export function ritesOf(match: Match<Rite>): RiteRecord[] {
  const withEulogy = rites.find({ ...match, message: not(oneOf([''])) })
  const others = rites.find({ ...match, message: '' }, { newest: true, limit: MAX_RITES })
  return [...withEulogy, ...others]
    .sort((a, b) => b.createdAt - a.createdAt || b.id.localeCompare(a.id))
    .map(({ personId, hallId, item, message, createdAt }) => {
      const isHidden = wasRemoved(hallId, personId)
      return {
        item: `${isHidden ? '一位亲友' : authorOf(personId).nickname} 敬献${item}`,
        time: timeText(createdAt).slice(0, 16),
        message: isHidden ? '' : message,
      }
    })
}
