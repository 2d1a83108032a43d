import sharp, { type SharpOptions } from 'sharp'

/** Ten times what the app sends. A small file can hold more than the memory does. */
const MOST_PIXELS = 50_000_000

/** Opens a picture that somebody may have made to do harm; one that is too large fails like one that is none. */
export const openPicture = (file: string, options?: SharpOptions) =>
  sharp(file, { ...options, limitInputPixels: MOST_PIXELS })
