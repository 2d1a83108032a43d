import { currentPage } from '@/platform/navigation'
import { pushClientId } from '@/platform/push'
import { BASE_URL } from '@/utils/base-url'
import { requsetVj } from '@/utils/requset'
import { readAccount } from './accounts'
import { hasChannel, openChannel } from './channel'
import { currentCity } from './place'
import { isGuest } from './session'

/** Shows the account backend that the user is there, as long as the page lives that is open now. */
export async function openPresence() {
  if (isGuest() || hasChannel(openPresence)) return
  let ended = false
  let close = () => {}
  currentPage().onEnd(() => {
    ended = true
    close()
  })
  const me = await readAccount().catch(() => undefined)
  if (ended || !me) return
  const url = `${BASE_URL.vjWs}/vj/websocket/${encodeURIComponent(me.username)}`
  close = openChannel(openPresence, { url, onFrame: () => {}, retry: { tries: 5, wait: 3000 } }).close
}

/** Tells the account backend where this device is, so that near things can be found and pushes reach it. */
export async function reportPosition() {
  const place = await currentCity()
  if (!place) return
  const { latitude, longitude } = place
  const [priovinceId, citiesId, areaId] = place.codes
  const data = { latitude, longitude, priovinceId, citiesId, areaId, cid: pushClientId() }
  await requsetVj({ url: 'realTimeArea/add', data }).catch(() => undefined)
}
