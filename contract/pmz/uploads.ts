/** How a video gets into the storage. */
export interface UploadPolicy {
  /** "ALI": as a form to `host`; any other value: to the backend. "ALI" and "HUAWEI" make covers. */
  type: string
  host: string
  /** What the file's name begins with there. */
  dir: string
  policy: string
  accessid: string
  signature: string
}

/** The form that goes to the `host` of the policy; the file lies at `host`, "/" and `key` then. */
export interface StorageForm {
  /** `dir`, the time and ".mp4": the time begins with 14 digits, "20250303090507". */
  key: string
  policy: string
  /** `accessid` of the policy. */
  OSSAccessKeyId: string
  success_action_status: '200'
  signature: string
  file: Blob
}

declare module 'contract' {
  interface Children {
    'GET /pmzVideo/oss/policy': { answer: UploadPolicy }
    /** Pictures and videos; answers the file's address. */
    'POST /file/upload': {
      upload: true
      /** `user`: "test" with pictures, "video" with videos; may be missing. */
      ask: { file: Blob; user?: 'test' | 'video' }
      answer: { url: string }
    }
  }
}
