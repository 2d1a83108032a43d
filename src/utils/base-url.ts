import { miniApps } from 'records/mini-apps'

/** The host of every backend: the app's own, unless a setting names another. */
const host: string = import.meta.env.VITE_BACKEND_HOST || location.origin
const socketHost = host.replace(/^http/, 'ws')

export const BASE_URL = {
  lnq: host + miniApps.lnq.root.slice(0, -1),
  lnqWs: socketHost,
  vj: host + miniApps.vj.root,
  vjWs: socketHost + '/vaxi-api',
  vjImageUpload: host + '/vaxi-api/vj/api/image/imageUploadUrl',
  /** Also the root of the education paths ("dvq/…") and the medical ones ("zvra/…"). */
  frs: host + miniApps.frs.root,
  frsWs: socketHost,
  frsImageUpload: host + '/vaxi-api/file/imageUploadUrl',
  kvr: host + miniApps.kvr.root,
  kvrWs: socketHost + '/vaxi-api/qpapi/chat',
  vq: host + miniApps.vq.root,
  vqWs: socketHost + '/vaxi-api/vqapp',
  vqImageUpload: host + '/vaxi-api/file/imageUploadUrl',
  pmz: host + miniApps.pmz.root.slice(0, -1),
  share: host + '/share/#/',
}
