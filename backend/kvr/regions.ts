import { area } from '../shared/request/area'
import { regionLists } from '../shared/place/region-lists'

regionLists(area('kvr'), ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
