import type { HomeBanner } from 'records/frs/home'
import { area } from '../shared/request/area'

const banners = ['business-04', 'business-09', 'business-07'].map((name, place): HomeBanner => ({
  id: String(place + 1),
  imageUrl: `/seed/${name}.jpg`,
}))
area('frs').open('GET vaxihomecarousel/page', () => ({ list: banners }))
