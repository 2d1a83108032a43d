/*
 * Lists regions as pairs and narrows them by the start of a code: two digits for a province, four
 * for a city.
 */
import { areaList } from '@vant/area-data'

const { province_list, city_list, county_list } = areaList

const cities = Object.entries(city_list)
const districts = Object.entries(county_list)
const below = (regions: string[][], start: string) => regions.filter(([code]) => code.startsWith(start))

/** Regions for pickers, as pairs of code and name. */
export const provinces = Object.entries(province_list)
/**
 * A missing code becomes "undefined", which no code starts with, so the list is empty.
 */
export const citiesOf = (province: unknown) => below(cities, String(province).slice(0, 2))
export const districtsOf = (city: unknown) => below(districts, String(city).slice(0, 4))
