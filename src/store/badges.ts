/*
 * Keeps the red dots of the mini-apps in a reactive map, which `refreshBadges` fills and `badges`
 * reads. The end of a session empties it, so the next user doesn't see old dots.
 */
import type { Area } from 'records/mini-apps'
import { reactive } from 'vue'
import { isGuest, onSessionEnd } from '@/common/session'
import type { Body } from '@/utils/client'
import { requset, requsetFrs } from '@/utils/requset'

type Flags = object
const loadBusinessBadges = (objectType: 1 | 2 | 3) => () =>
  requsetFrs({ url: 'api/msgAlert/redHits', method: 'GET', data: { objectType } })

/** The requests that return which red dots to show, by mini-app. */
const loaders: Partial<Record<Area, () => Promise<Pick<Body<Flags | null>, 'data'>>>> = {
  vq: () => requset({ url: 'home/redHits', method: 'GET' }),
  frs: loadBusinessBadges(1),
  zvra: loadBusinessBadges(2),
  dvq: loadBusinessBadges(3),
}

const badgesByArea = reactive(new Map<Area, Flags>())
onSessionEnd(() => badgesByArea.clear())

export const badges = (area: Area) => (badgesByArea.get(area) ?? {}) as Record<string, unknown>

export async function refreshBadges(area: Area) {
  if (isGuest()) return
  // A missing loader and a failed request both give `undefined`, which leaves the earlier dots in
  // place.
  const response = await loaders[area]?.().catch(() => undefined)
  // Asks again because the session may have ended during the request, after the map was emptied.
  if (response?.data && !isGuest()) badgesByArea.set(area, response.data)
}
