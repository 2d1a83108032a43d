/*
 * Keeps the phone's last known place in storage, one key per field, and reads part of it back as
 * the location fields of an uploaded video.
 */
import { currentCity } from '@/common/place'
import { storage } from '@/platform/storage'

/** Stores the phone's location for new videos. */
export async function storeLocation() {
  const location = await currentCity().catch(() => undefined)
  // After a failed lookup, the place from an earlier call stays in storage.
  if (!location) return
  const [shengCode, shiCode, quCode] = location.codes
  const [province, city, district] = location.names
  const { latitude: lat, longitude: lon } = location
  const place = { lat, lon, shengCode, shiCode, quCode, province, city, district }
  for (const key of Object.keys(place) as (keyof typeof place)[]) storage.set(key, place[key])
}

export const locationFields = () => ({
  area: [storage.get('shengCode'), storage.get('shiCode'), storage.get('quCode')].join(),
  latitude: storage.get('lat'),
  longitude: storage.get('lon'),
})
