import { area, Reply } from '../shared/request/area'

/** These endpoints belong to the business backend, but respond in the format of the dating backend. */
const { upload } = area('frs')
const uploaded = (data: object) => new Reply('操作成功', data, undefined, 200)

upload('file/lnqImageUpload', (url) =>
  uploaded({ id: url.slice(url.lastIndexOf('/') + 1), originUrl: url, url, thumbUrl: url }),
)
upload('file/lnqVideoUpload', (fileUrl) => uploaded({ fileUrl }))
upload('file/lnqUpload', (url) => uploaded({ url }))
