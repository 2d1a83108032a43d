/*
 * Serves the home page: a selection of users in a city and the banners. The date gives a starting
 * lot number, and the list is filled from there upwards, then from the lowest lot.
 */
import { area } from '../shared/request/area'
import { between } from '../shared/store'
import { dayText } from '../shared/time/times'
import { datingProfiles, profileSummary, MAX_LOT, candidatesFor } from './profiles'
import { livesIn } from './regions'

const { publicRoute } = area('lnq')

const MAX_RECOMMENDED = 30
/** Returns a number that changes daily. */
const firstLotOf = (day: string) => (Number(day.replaceAll('-', '')) * 7919) % MAX_LOT

/** Returns up to 30 users in a city. If there are more, the selection changes daily. */
publicRoute('POST user/page', ({ me, data }) => {
  const match = { ...candidatesFor(me), code: livesIn(String(data.address)) }
  const first = firstLotOf(dayText(Date.now()))
  const later = datingProfiles.find({ ...match, lot: between(first, MAX_LOT) }, { by: 'lot', limit: MAX_RECOMMENDED })
  const limit = MAX_RECOMMENDED - later.length
  // If 22 users have today's number or a higher one, the other 8 come from below it. The ranges
  // don't overlap, so nobody appears twice.
  const earlier = limit ? datingProfiles.find({ ...match, lot: between(0, first - 1) }, { by: 'lot', limit }) : []
  return [...later, ...earlier].map(profileSummary)
})

const banners = [
  { bannerId: '1', picurl: '/seed/dating-03.jpg' },
  { bannerId: '2', picurl: '/seed/dating-08.jpg' },
  { bannerId: '3', picurl: '/seed/dating-07.jpg' },
]
publicRoute('GET home/homeBanner', () => ({ bannerList: banners, bannerTime: 4000 }))
