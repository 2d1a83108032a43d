import type { Id } from '../values'

export interface UploadedPicture {
  id: Id
  originUrl: string
  url?: string | null
  thumbUrl?: string | null
}

declare module 'contract' {
  /** The business backend serves these uploads. Code 200 means success. */
  interface Dating {
    /** Some file servers return code 5000 if the file is too large. */
    'POST file/lnqImageUpload': { upload: true; request: { file: Blob }; response: UploadedPicture }
    'POST file/lnqVideoUpload': { upload: true; request: { file: Blob }; response: { fileUrl: string } }
    /** Uploads a recording. */
    'POST file/lnqUpload': {
      upload: true
      query: { isPermanent: boolean }
      request: { file: Blob }
      response: { url: string }
    }
  }
}
