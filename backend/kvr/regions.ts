import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'

regionLists(area('kvr'), ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
