import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'

regionLists(area('frs'), ['provinces/list', 'cities/list', 'areas/list'], 'Id')
