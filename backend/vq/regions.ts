import { area } from '../shared/request/area'
import { cityLists } from '../shared/place/city-lists'
import { regionLists } from '../shared/place/region-lists'

cityLists(area('vq'), 'id')
regionLists(area('vq'), ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
