import type { Hono } from 'hono'
import { addressOfLandmark, landmarks, nearestFirst } from '../shared/place/landmarks'
import { addressOf, namesOf, nearestCity, findRegion } from '../shared/place/regions'

/** Simulated map service. */
export function mapService(app: Hono) {
  app.get('/phone/map/v3/geocode/geo', (context) => {
    const place = findRegion(context.req.query('address') ?? '')
    return context.json({ status: '1', geocodes: place ? [place] : [] })
  })
  app.get('/phone/map/v3/geocode/regeo', (context) => {
    const [longitude, latitude] = (context.req.query('location') ?? '').split(',').map(Number)
    return context.json({ status: '1', regeocode: addressOf(nearestCity({ latitude, longitude })) })
  })
  app.get('/phone/map/v3/place/text', (context) => {
    const [longitude, latitude] = (context.req.query('location') ?? '').split(',').map(Number)
    const text = context.req.query('keywords') ?? ''
    const found = landmarks.filter((place) => (place.name + addressOfLandmark(place)).includes(text))
    const pois = nearestFirst(found, { latitude, longitude }, (place) => place).map((place) => {
      const { province, city, district } = namesOf(place.code)
      return {
        name: place.name,
        address: addressOfLandmark(place),
        adcode: place.code,
        pname: province,
        cityname: city,
        adname: district,
        location: `${place.longitude},${place.latitude}`,
      }
    })
    return context.json({ status: '1', pois })
  })
}
