import { area } from '../shared/request/area'

const { upload } = area('frs')

upload('file/imageUploadUrl')
