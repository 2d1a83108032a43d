import { areaList } from '@vant/area-data'

/** City names by six-digit code. Leaves out entries that aren't cities, but groups of counties. */
export const cities = Object.fromEntries(
  Object.entries(areaList.city_list).filter(([, name]) => !/直辖县|^县$/.test(name)),
)
