declare module 'contract' {
  interface Account {
    /** Uploads a picture. Its URL is in `data`, or in `map.url` if there is no data. */
    'POST api/image/imageUploadUrl': {
      upload: true
      request: { file: Blob; source: '' }
      response: string | null
      map: { url?: string } | null
    }
  }
}

export {}
