import { area } from '../shared/area'

area('kvr').upload('imageUploadUrl', (url) => ({ data: { name: url } }))
