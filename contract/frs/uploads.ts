/** The mini-app to which a file belongs. Both "frs" and an empty string stand for business. */
export type UploadSource = '' | 'frs' | 'zvra' | 'dvq' | 'vqapp'

/** Extra fields for photos of exercises and of texts to translate. */
interface ExercisePhoto {
  /** A constant that pages send with these photos. */
  jointPath?: string
  /** Index of the question on the photo, from 0. Only set if the photo was cropped to one question. */
  questionIndex?: number
}

declare module 'contract' {
  interface Business {
    /** Uploads a picture, video, recording or PDF. `type` is sent with recordings, `user` may be sent with videos. */
    'POST file/imageUploadUrl': {
      upload: true
      request: { file: Blob; source?: UploadSource; user?: 'test'; type?: 'audio' } & ExercisePhoto
      /** URL of the file. For videos and PDFs, services pages read it from `name`. */
      response: { code?: 0; data: string | { name: string } }
    }
  }
}
