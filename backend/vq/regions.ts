import { area } from '../shared/area'
import { cityLists } from '../shared/city-lists'
import { regionLists } from '../shared/region-lists'

cityLists(area('vq'), 'id')
regionLists(area('vq'), ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
