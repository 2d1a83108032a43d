/**
 * Id of the MP4 box with a video's cover image, at the end of the file. The box consists of its size, "uuid", this id
 * and a JPEG. In WebM files, the box is inside a Void element.
 */
export const COVER_ID = 'novaru.filmcover'
