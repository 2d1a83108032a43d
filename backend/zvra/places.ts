import { isDeepStrictEqual } from 'node:util'
import { distanceInKm, isRough, type Position } from 'records/positions'
import type { Data } from '../shared/request/area'
import { nearestDistrict } from '../shared/place/centres'
import { convertRecords } from '../shared/store'
import { providers, type Provider } from './providers'

export function placeIn({ latitude, longitude }: Data): Position | undefined {
  const place = { latitude: Number(latitude), longitude: Number(longitude) }
  return place.latitude && place.longitude ? place : undefined
}
/**
 * Returns the middle of the grid cell of about a kilometre around a provider's position, as everyone can read distances
 * and find the exact position with a few of them. Rough positions stay.
 */
export function publicPosition({ latitude, longitude }: Position): Position {
  if (isRough({ latitude, longitude })) return { latitude, longitude }
  const middle = (degrees: number) => (Math.floor(degrees * 100) + 0.5) / 100
  return { latitude: middle(latitude), longitude: middle(longitude) }
}
/** How far a provider can be from the stored position, in km. */
const CELL_ERROR = 1

// Earlier versions have stored exact positions.
convertRecords(() => {
  for (const { id, latitude, longitude } of providers.find()) {
    if (!latitude || !longitude) continue
    const position = publicPosition({ latitude, longitude })
    if (!isDeepStrictEqual(position, { latitude, longitude })) providers.change(id, position)
  }
})

/** Returns the distance in km with one decimal, or `null` if a place is unknown. */
const distanceTo = (place: Position | undefined, { latitude, longitude }: Partial<Position>) =>
  place && latitude && longitude ? Math.round(distanceInKm(place, { latitude, longitude }) * 10) / 10 : null

const isEstimated = (...places: Partial<Position>[]) =>
  places.some(({ latitude, longitude }) => isRough({ latitude, longitude }))

/** Returns a distance for display. Between rough positions, it is a text such as "约3.2", or `null` if they are equal. */
export function distanceText(place: Position | undefined, other: Partial<Position>): number | string | null {
  const distance = distanceTo(place, other)
  if (!place || distance === null || !isEstimated(place, other)) return distance
  return distance ? `约${distance}` : null
}

/**
 * Returns a function that tells whether a provider travels to this place. If a position is rough, this includes
 * providers of the same city, and those who could be up to `error` km nearer.
 */
export function travelsTo(place: Position, { error = 0 } = {}) {
  const city = nearestDistrict(place).slice(0, 4)
  return (provider: Provider): boolean => {
    const distance = distanceTo(place, provider)
    if (distance === null || !provider.visitDistance || distance <= provider.visitDistance + CELL_ERROR) return true
    if (!isEstimated(place, provider)) return false
    return provider.placeCode?.slice(0, 4) === city || distance <= provider.visitDistance + error
  }
}
