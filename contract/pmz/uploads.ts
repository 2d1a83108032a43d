/** Where and how to upload a video. */
export interface UploadPolicy {
  /** "ALI" if the video is uploaded to `host`, anything else if it is uploaded to the backend. */
  type: string
  host: string
  /** Prefix of the file name. */
  dir: string
  policy: string
  accessid: string
  signature: string
}

/** Form sent to `host`. The URL of the file is then `host`, "/" and `key`. */
export interface StorageForm {
  /** File name, beginning with `dir`. */
  key: string
  policy: string
  /** `accessid` from the `UploadPolicy`. */
  OSSAccessKeyId: string
  success_action_status: '200'
  signature: string
  file: Blob
}

declare module 'contract' {
  interface Children {
    'GET /pmzVideo/oss/policy': { response: UploadPolicy }
    /** Uploads a picture or video and returns its URL. */
    'POST /file/upload': {
      upload: true
      /** "video" for videos, missing for pictures. */
      request: { file: Blob; user?: 'video' }
      response: { url: string }
    }
  }
}
