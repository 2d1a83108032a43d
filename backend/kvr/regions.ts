import { citiesOf, districtsOf, provinces } from '../shared/place/region-lists'
import { area } from '../shared/request/area'

const { open } = area('kvr')

open('GET dailishang/province', () => provinces.map(([provinceid, province]) => ({ provinceid, province })))
open('GET dailishang/cities', ({ data }) => citiesOf(data.provincesId).map(([cityid, city]) => ({ cityid, city })))
open('GET dailishang/areas', ({ data }) => districtsOf(data.citiesId).map(([areaid, area]) => ({ areaid, area })))
