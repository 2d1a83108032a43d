import { area, Reply } from '../shared/request/area'

/** These endpoints belong to the business backend but use the format of the dating backend. */
const { upload } = area('frs')
const taken = (data: object) => new Reply('操作成功', data, undefined, 200)

upload('file/lnqImageUpload', (url) =>
  taken({ id: url.slice(url.lastIndexOf('/') + 1), originUrl: url, url, thumbUrl: url }),
)
upload('file/lnqVideoUpload', (fileUrl) => taken({ fileUrl }))
upload('file/lnqUpload', (url) => taken({ url }))
