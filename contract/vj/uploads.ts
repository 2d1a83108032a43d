declare module 'contract' {
  interface Account {
    /** A picture. Its address is the data, or `url` in the map when there is no data. */
    'POST api/image/imageUploadUrl': {
      upload: true
      ask: { file: Blob; source: '' }
      answer: string | null
      map: { url?: string } | null
    }
  }
}

export {}
