import type { VideoDraft } from 'contract/pmz/videos'
import { currentCity } from '@/common/place'
import { storage } from '@/platform/storage'

type Whereabouts = Pick<
  VideoDraft,
  'lat' | 'lon' | 'shengCode' | 'shiCode' | 'quCode' | 'province' | 'city' | 'district'
>

/** Notes where the phone is, which its videos carry. Where it may not tell, or the map is silent, the last place stays. */
export async function noteWhereabouts() {
  const here = await currentCity().catch(() => undefined)
  if (!here) return
  const [shengCode, shiCode, quCode] = here.codes
  const [province, city, district] = here.names
  const { latitude: lat, longitude: lon } = here
  const place: Whereabouts = { lat, lon, shengCode, shiCode, quCode, province, city, district }
  Object.entries(place).forEach(([key, value]) => storage.set(key, value))
}

const kept = (key: keyof Whereabouts) => storage.get<string>(key)
/** What a video says of where it was published; empty when that was never known. */
export const whereabouts = () => ({
  area: [kept('shengCode'), kept('shiCode'), kept('quCode')].join(),
  latitude: kept('lat'),
  longitude: kept('lon'),
})
