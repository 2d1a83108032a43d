import { areaList } from '@vant/area-data'

/** City names by six-digit code. Leaves out groups that only contain the districts of a province. */
export const cities = Object.fromEntries(
  Object.entries(areaList.city_list).filter(([, name]) => !/直辖县|^县$/.test(name)),
)
