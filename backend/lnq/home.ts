import { area } from '../shared/request/area'
import { between } from '../shared/store'
import { dayText } from '../shared/time/times'
import { datingProfiles, listed, LOTS, toMeet } from './profiles'
import { livingIn } from './regions'

const { publicRoute } = area('lnq')

const RECOMMENDED = 30
/** Returns the `lot` with which a day's recommendations start. */
const lotOf = (day: string) => (Number(day.replaceAll('-', '')) * 7919) % LOTS

/** Recommended users in a city. If there are enough, they change daily. */
publicRoute('POST user/page', ({ me, data }) => {
  const here = { ...toMeet(me), code: livingIn(String(data.address)) }
  const first = lotOf(dayText(Date.now()))
  const later = datingProfiles.find({ ...here, lot: between(first, LOTS) }, { by: 'lot', limit: RECOMMENDED })
  const limit = RECOMMENDED - later.length
  const earlier = limit ? datingProfiles.find({ ...here, lot: between(0, first - 1) }, { by: 'lot', limit }) : []
  return [...later, ...earlier].map(listed)
})

const banners = [
  { bannerId: '1', picurl: '/seed/dating-03.jpg' },
  { bannerId: '2', picurl: '/seed/dating-08.jpg' },
  { bannerId: '3', picurl: '/seed/dating-07.jpg' },
]
publicRoute('GET home/homeBanner', () => ({ bannerList: banners, bannerTime: 4000 }))
