import { area } from '../shared/area'
import { cityLists } from '../shared/city-lists'
import { regionLists } from '../shared/region-lists'

regionLists(area('frs'), ['provinces/list', 'cities/list', 'areas/list'], 'Id')
cityLists(area('frs'), 'Id', ['frs', 'zvra'])
