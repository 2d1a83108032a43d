/*
 * Serves three fixed pictures as banners of the home page, also to visitors without login.
 */
import type { HomeBanner } from 'contract/frs/home'
import { area } from '../shared/request/area'

const banners = ['business-04', 'business-09', 'business-07'].map((name): HomeBanner => ({
  imageUrl: `/seed/${name}.jpg`,
}))
area('frs').publicRoute('GET vaxihomecarousel/page', () => ({ list: banners }))
