/**
 * Id of the MP4 box that holds a video's cover, at the end of the file. Phones that can't decode the video can still
 * show this cover. The box consists of its size, "uuid", this id and a JPEG. In WebM files it is inside a void element.
 */
export const COVER_ID = 'novaru.filmcover'
