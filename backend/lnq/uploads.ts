import { area, Reply } from '../shared/request/area'

/** These endpoints belong to the business backend, but respond with the success code of the dating backend. */
const { upload } = area('frs')
const uploaded = (data: object) => new Reply('操作成功', data, undefined, 200)

upload('file/lnqImageUpload', (url) =>
  uploaded({ id: url.slice(url.lastIndexOf('/') + 1), originUrl: url, url, thumbUrl: url }),
)
upload('file/lnqVideoUpload', (fileUrl) => uploaded({ fileUrl }))
upload('file/lnqUpload', (url) => uploaded({ url }))
