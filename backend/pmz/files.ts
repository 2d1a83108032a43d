import { area } from '../shared/area'

area('pmz').upload('file/upload', (url) => ({ url }))
