import { miniApps } from 'records/mini-apps'

const host: string = import.meta.env.VITE_BACKEND_HOST || location.origin
const socketHost = host.replace(/^http/, 'ws')

export const RITE_IMAGE_HOST: string = import.meta.env.VITE_RITE_IMAGE_HOST || location.origin
export const KVR_WEB_HOST: string = import.meta.env.VITE_KVR_WEB_HOST ?? ''
export const KVR_FILE_HOST: string = import.meta.env.VITE_KVR_FILE_HOST ?? ''

const pictureHosts = [
  location.origin,
  host,
  import.meta.env.VITE_FILE_HOST,
  RITE_IMAGE_HOST,
  KVR_WEB_HOST,
  KVR_FILE_HOST,
]
  .filter(Boolean)
  .map((address) => new URL(address).origin)
/** Whether a picture is a data URL or on one of Novaru's hosts. Other hosts would learn who opens it. */
export function isOwnPicture(address: string): boolean {
  // Unlike `new URL`, a link element doesn't throw if the URL is invalid.
  const { protocol, origin } = Object.assign(document.createElement('a'), { href: address })
  return protocol === 'data:' || pictureHosts.includes(origin)
}

export const BASE_URL = {
  lnq: host + miniApps.lnq.root.slice(0, -1),
  lnqWs: socketHost,
  vj: host + miniApps.vj.root,
  vjWs: socketHost + '/vaxi-api',
  vjImageUpload: host + '/vaxi-api/vj/api/image/imageUploadUrl',
  /** Shared by the business, education ("dvq/…") and medical ("zvra/…") mini-apps. */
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
