import type { Data } from '../shared/request/area'
import { distanceInKm } from '../shared/place/regions'

export interface Place {
  latitude: number
  longitude: number
}
export function placeIn({ latitude, longitude }: Data): Place | undefined {
  const place = { latitude: Number(latitude), longitude: Number(longitude) }
  return place.latitude && place.longitude ? place : undefined
}
/** Returns the distance in km with one decimal, or `null` if a place is unknown. */
export const distanceTo = (place: Place | undefined, { latitude, longitude }: Partial<Place>) =>
  place && latitude && longitude ? Math.round(distanceInKm(place, { latitude, longitude }) * 10) / 10 : null
