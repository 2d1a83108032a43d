import { areaList } from '@vant/area-data'

/** Names by their codes of six digits, without the rows that only gather the districts of a province. */
export const cities = Object.fromEntries(
  Object.entries(areaList.city_list).filter(([, name]) => !/直辖县|^县$/.test(name)),
)
