/*
 * Looks up well-known places by exact name, builds their full addresses and sorts positioned rows
 * by distance. An address takes its regions from the place's code through `addressOf` and just the
 * street from the table, so code and street have to fit together. The sorting doesn't depend on
 * the table and accepts any rows with a position.
 */
import { distanceInKm, type Position } from 'records/positions'
import type { Data } from '../request/area'
import { addressOf } from './regions'

interface Landmark extends Position {
  name: string
  street: string
  /** Six-digit code of the district. */
  code: string
}
const at = (name: string, street: string, code: string, latitude: number, longitude: number): Landmark => ({
  name,
  street,
  code,
  latitude,
  longitude,
})

/** Well-known places, which the simulated map service finds. */
export const landmarks = [
  at('金鸡湖大道88号', '金鸡湖大道88号', '320571', 31.302, 120.722),
  at('苏州中心广场', '苏绣路89号', '320571', 31.3175, 120.6703),
  at('月光码头', '星港街158号', '320571', 31.3092, 120.6951),
  at('独墅湖图书馆', '仁爱路258号', '320571', 31.2684, 120.7327),
  at('观前街', '观前街51号', '320508', 31.3111, 120.6252),
  at('平江路', '平江路128号', '320508', 31.3169, 120.6353),
  at('石路步行街', '石路33号', '320508', 31.3182, 120.6018),
  at('苏州火车站', '苏站路27号', '320508', 31.3316, 120.6106),
  at('狮山路', '狮山路199号', '320505', 31.2964, 120.5603),
  at('科技城', '科灵路78号', '320505', 31.3348, 120.4331),
  at('宝带东路', '宝带东路345号', '320506', 31.2702, 120.6304),
  at('木渎古镇', '山塘街188号', '320506', 31.2583, 120.5148),
  at('高铁苏州北站', '富元路800号', '320507', 31.4208, 120.6424),
  at('元和大厦', '人民路3188号', '320507', 31.3744, 120.6217),
  at('松陵大道', '松陵大道1119号', '320509', 31.1572, 120.6408),
  at('昆山前进中路', '前进中路219号', '320583', 31.3853, 120.9561),
  at('徐家汇', '漕溪北路88号', '310104', 31.1883, 121.4368),
  at('张江高科', '祖冲之路899号', '310115', 31.2042, 121.5897),
  at('静安寺', '南京西路1686号', '310106', 31.2233, 121.4453),
  at('黄龙时代广场', '学院路77号', '330106', 30.2752, 120.1239),
  at('滨江星光大道', '江南大道228号', '330108', 30.2079, 120.2118),
  at('国贸', '建国门外大街1号', '110105', 39.9087, 116.4597),
  at('中关村', '中关村大街27号', '110108', 39.9834, 116.3163),
  at('东单', '东单北大街3号', '110101', 39.9096, 116.4187),
  at('河西万达', '江东中路98号', '320105', 32.0337, 118.7371),
  at('科技园', '科苑路15号', '440305', 22.5401, 113.9512),
  at('武昌江滩', '临江大道96号', '420106', 30.5568, 114.2961),
  at('桐梓林', '人民南路四段27号', '510107', 30.6203, 104.0672),
]

export const landmark = (name: string): Landmark => {
  const found = landmarks.find((place) => place.name === name)
  // Throwing here lets callers use the result without a check: a misspelt name fails at once.
  if (!found) throw new Error(`There is no place ${name}`)
  return found
}

/**
 * For "国贸", code 110105 gives "北京市朝阳区", and the street makes it "北京市朝阳区建国门外大街1号".
 */
export const addressOfLandmark = ({ code, street }: Landmark) => addressOf(code).formatted_address + street

/** Sorts by distance; without a location, the order stays. */
export function nearestFirst<T extends Position>(rows: T[], { latitude, longitude }: Data): T[] {
  // Request values can be strings. A missing one becomes NaN and an empty one 0, and both count as
  // no location below.
  const here = { latitude: Number(latitude), longitude: Number(longitude) }
  if (!here.latitude || !here.longitude) return rows
  // `toSorted` leaves the caller's array as it is, whereas without a location that same array is
  // returned.
  return rows.toSorted((a, b) => distanceInKm(here, a) - distanceInKm(here, b))
}
