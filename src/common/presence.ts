/*
 * Tells the account backend that the user is online, through a session socket that ignores
 * incoming frames, and where the user is, through a separate request.
 */
import { pushClientId } from '@/platform/push'
import { BASE_URL } from '@/utils/base-url'
import { requsetVj } from '@/utils/requset'
import { readAccount } from './accounts'
import { currentCity } from './place'
import { isGuest } from './session'
import { sessionSocket } from './session-socket'

/** The socket by which the account backend knows that the user is online. */
export const presenceSocket = () =>
  sessionSocket({
    async url() {
      if (isGuest()) return
      return `${BASE_URL.vjWs}/vj/websocket/${encodeURIComponent((await readAccount()).username)}`
    },
    onFrame() {},
  })

/**
 * Sends nothing if there is no current place. A failed request is swallowed, so callers can't tell
 * whether the report has arrived.
 */
export async function reportPosition() {
  const place = await currentCity()
  if (!place) return
  const { latitude, longitude } = place
  const [priovinceId, citiesId, areaId] = place.codes
  const data = { latitude, longitude, priovinceId, citiesId, areaId, cid: pushClientId() }
  await requsetVj({ url: 'realTimeArea/add', data }).catch(() => undefined)
}
