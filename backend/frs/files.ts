import { area } from '../shared/request/area'

const { upload } = area('frs')

upload('file/imageUploadUrl')
upload('file/lnqImageUpload', (url) => ({
  id: url.slice(url.lastIndexOf('/') + 1),
  originUrl: url,
  url,
  thumbUrl: url,
}))
