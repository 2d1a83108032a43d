/** The mini-app to which a file belongs. Both "frs" and an empty string stand for business. */
export type UploadSource = '' | 'frs' | 'zvra' | 'dvq' | 'vqapp'

interface ExercisePhoto {
  jointPath?: string
  /** Index of the question on the photo, from 0. Only set if the photo was cropped to one question. */
  questionIndex?: number
}

declare module 'contract' {
  interface Business {
    /** Uploads a picture, video, recording or PDF. */
    'POST file/imageUploadUrl': {
      upload: true
      request: { file: Blob; source?: UploadSource; user?: 'test'; type?: 'audio' } & ExercisePhoto
      /** `data` is the URL of the file, or contains it in `name`. */
      response: { code?: 0; data: string | { name: string } }
    }
  }
}
