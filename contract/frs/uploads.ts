/** The mini-app that a file is for; empty for the business pages. */
export type UploadSource = '' | 'frs' | 'zvra' | 'dvq' | 'vqapp'

/** With photos of exercises, and of texts to translate. */
interface ExercisePhoto {
  /** Always the same text. */
  jointPath?: string
  /** With one question out of a photo: its place among them, from 0. */
  questionIndex?: number
}

declare module 'contract' {
  interface Business {
    /** Pictures, videos, sounds and PDF files, each by itself. `user` comes with videos, `type` with sounds. */
    'POST file/imageUploadUrl': {
      upload: true
      ask: { file: Blob; source?: UploadSource; user?: 'test'; type?: 'audio' } & ExercisePhoto
      /** The file's address; services pages look for that of a video or a PDF file in `name`. */
      answer: { code?: 0; data: string | { name: string } }
    }
  }
}
