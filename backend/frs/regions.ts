import { area } from '../shared/request/area'
import { cityLists } from '../shared/place/city-lists'
import { regionLists } from '../shared/place/region-lists'

regionLists(area('frs'), ['provinces/list', 'cities/list', 'areas/list'], 'Id')
cityLists(area('frs'), 'Id', ['frs', 'zvra'])
