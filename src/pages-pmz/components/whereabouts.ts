import { currentCity } from '@/common/place'
import { storage } from '@/platform/storage'

/** Notes where the phone is, which its videos carry. Where it may not tell, or the map is silent, the last place stays. */
export async function noteWhereabouts() {
  const here = await currentCity().catch(() => undefined)
  if (!here) return
  const [shengCode, shiCode, quCode] = here.codes
  const [province, city, district] = here.names
  const { latitude: lat, longitude: lon } = here
  const place = { lat, lon, shengCode, shiCode, quCode, province, city, district }
  for (const key of Object.keys(place) as (keyof typeof place)[]) storage.set(key, place[key])
}

/** What a video says of where it was published; empty when that was never known. */
export const whereabouts = () => ({
  area: [storage.get('shengCode'), storage.get('shiCode'), storage.get('quCode')].join(),
  latitude: storage.get('lat'),
  longitude: storage.get('lon'),
})
