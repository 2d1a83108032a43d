import type { Id } from '../values'

export interface UploadedPicture {
  id: Id
  originUrl: string
  url?: string | null
  thumbUrl?: string | null
}

declare module 'contract' {
  /** These three lie on the business backend, with code 200 like the rest. */
  interface Dating {
    /** Code 5000: too large. */
    'POST file/lnqImageUpload': { upload: true; ask: { file: Blob }; answer: UploadedPicture }
    'POST file/lnqVideoUpload': { upload: true; ask: { file: Blob }; answer: { fileUrl: string } }
    /** Voice messages. */
    'POST file/lnqUpload': {
      upload: true
      query: { isPermanent: boolean }
      ask: { file: Blob }
      answer: { url: string }
    }
  }
}
