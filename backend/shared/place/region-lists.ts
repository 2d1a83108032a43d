import { areaList } from '@vant/area-data'

const { province_list, city_list, county_list } = areaList

const below = (list: Record<string, string>, start: string) =>
  Object.entries(list).filter(([code]) => code.startsWith(start))

/** Regions for pickers, as pairs of code and name. */
export const provinces = Object.entries(province_list)
export const citiesOf = (province: unknown) => below(city_list, String(province).slice(0, 2))
export const districtsOf = (city: unknown) => below(county_list, String(city).slice(0, 4))
