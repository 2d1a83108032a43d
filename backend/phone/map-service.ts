/*
 * Answers simulated map queries from the lists of districts and landmarks. Each handler turns the
 * query into a position or into adcodes, takes the region names from `regionNames`, and wraps its
 * rows with `answer`, or gives up early with `refuse`. Positions are written as
 * `longitude,latitude` in both directions, and the handlers keep no state between requests.
 */
import type { Context, Hono } from 'hono'
import { distanceInKm, type Position } from 'records/positions'
import { findDistricts, regionNames } from '../shared/place/addresses'
import { centreOf, nearestDistrict } from '../shared/place/centres'
import { landmarks, nearestFirst } from '../shared/place/landmarks'

/** The map service writes empty values as empty lists. */
const orEmptyList = (text: string) => text || []
const locationText = ({ longitude, latitude }: Position) => `${longitude},${latitude}`
function positionIn(context: Context): Position | undefined {
  // A missing or unreadable part becomes 0, NaN or undefined. These are all falsy, so the caller
  // gets undefined and refuses; a coordinate of exactly 0 is treated the same way.
  const [longitude, latitude] = (context.req.query('location') ?? '').split(',').map(Number)
  return longitude && latitude ? { longitude, latitude } : undefined
}
const answer = (context: Context, data: object) => context.json({ status: '1', info: 'OK', infocode: '10000', ...data })
/**
 * The HTTP status is still 200 here, so clients have to look at `status` in the body.
 */
const refuse = (context: Context) => context.json({ status: '0', info: 'INVALID_PARAMS', infocode: '20000' })

function placeRow({ name, street, code, ...position }: (typeof landmarks)[number]) {
  const [pname, cityname, adname] = regionNames(code)
  return { name, address: orEmptyList(street), adcode: code, pname, cityname, adname, location: locationText(position) }
}

const MAX_ADDRESS_LENGTH = 200
/** Places farther from all districts, in km, are abroad. */
const MAX_DISTANCE = 500

/** Simulated map service. It finds districts and a few well-known places, but no streets. */
export function mapService(app: Hono) {
  app.get('/phone/map/v3/geocode/geo', (context) => {
    const { address = '', city } = context.req.query()
    if (!address || address.length > MAX_ADDRESS_LENGTH) return refuse(context)
    const geocodes = findDistricts(address, city).map((adcode) => {
      const [province, city, district] = regionNames(adcode)
      // The Set drops repeated names, so a city with the same name as its province is written
      // once.
      const formatted_address = [...new Set([province, city, district])].join('')
      const location = locationText(centreOf(adcode))
      return { formatted_address, province, city, district, adcode, location, level: '区县' }
    })
    return answer(context, { count: String(geocodes.length), geocodes })
  })
  app.get('/phone/map/v3/geocode/regeo', (context) => {
    const position = positionIn(context)
    if (!position) return refuse(context)
    const nearest = nearestDistrict(position)
    // The distance is measured to the centre of the district. At 500 km the district still counts;
    // beyond that the adcode is empty and is sent as [].
    const adcode = distanceInKm(position, centreOf(nearest)) > MAX_DISTANCE ? '' : nearest
    const [province, city, district] = regionNames(adcode)
    const addressComponent = {
      province: orEmptyList(province),
      city: orEmptyList(city === province ? '' : city),
      district: orEmptyList(district),
      adcode: orEmptyList(adcode),
    }
    const formatted_address = orEmptyList([...new Set([province, city, district])].join(''))
    return answer(context, { regeocode: { formatted_address, addressComponent } })
  })
  app.get('/phone/map/v3/place/text', (context) => {
    const { keywords = '', city = '' } = context.req.query()
    if (!keywords) return refuse(context)
    // The fields are joined without separators, so keywords may run across two of them, such as
    // 苏州市姑苏区.
    const found = landmarks
      .map(placeRow)
      .filter(({ name, address, pname, cityname, adname }) =>
        (name + pname + cityname + adname + address).includes(keywords),
      )
    // Compares `city` as an adcode by its first four digits, so 320508 matches 320500. This only
    // decides the order: places elsewhere follow and are not dropped.
    const isInCity = ({ adcode }: { adcode: string }) => adcode.slice(0, 4) === city.slice(0, 4)
    const pois = [...found.filter(isInCity), ...found.filter((place) => !isInCity(place))]
    return answer(context, { count: String(pois.length), pois })
  })
  app.get('/phone/map/v3/place/around', (context) => {
    const position = positionIn(context)
    if (!position) return refuse(context)
    // The radius is in metres, hence the factor 1000 below: by default 4.9 km is near and 5.1 km
    // is not.
    const radius = Number(context.req.query('radius') ?? 5000)
    const near = landmarks.filter((place) => distanceInKm(position, place) * 1000 <= radius)
    const pois = nearestFirst(near, position).map(placeRow)
    return answer(context, { count: String(pois.length), pois })
  })
}
