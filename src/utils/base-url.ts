/** The host of every backend: the app's own, unless a setting names another. */
const host: string = import.meta.env.VITE_BACKEND_HOST || location.origin
const socketHost = host.replace(/^http/, 'ws')

export const BASE_URL = {
  lnq: host + '/vaxi-api/lnqapi',
  lnqWs: socketHost,
  vj: host + '/vaxi-api/vj/',
  vjWs: socketHost + '/vaxi-api',
  vjImageUpload: host + '/vaxi-api/vj/api/image/imageUploadUrl',
  /** Also the root of the education paths ("dvq/…") and the medical ones ("zvra/…"). */
  frs: host + '/vaxi-api/',
  frsWs: socketHost,
  frsImageUpload: host + '/vaxi-api/file/imageUploadUrl',
  kvr: host + '/vaxi-api/qpapi/',
  kvrWs: socketHost + '/vaxi-api/qpapi/chat',
  vq: host + '/vaxi-api/vqapp/',
  vqWs: socketHost + '/vaxi-api/vqapp',
  vqImageUpload: host + '/vaxi-api/file/imageUploadUrl',
  pmz: host + '/vaxi-api/pmz',
  share: host + '/share/#/',
}
