import type { Id } from '../values'

export interface UploadedPicture {
  id: Id
  originUrl: string
  url?: string | null
  thumbUrl?: string | null
}

declare module 'contract' {
  /** These three endpoints belong to the business backend, but return code 200 on success like the dating backend. */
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
