import { areaList } from '@vant/area-data'

const { province_list, city_list, county_list } = areaList

const below = (list: Record<string, string>, start: string) =>
  Object.entries(list).filter(([code]) => code.startsWith(start))

/** Codes and names for region pickers, level by level. */
export const provinces = Object.entries(province_list)
export const citiesOf = (province: unknown) => below(city_list, String(province).slice(0, 2))
export const districtsOf = (city: unknown) => below(county_list, String(city).slice(0, 4))
