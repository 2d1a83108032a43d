/**
 * Id of the box with the cover, at the end of a video file. Phones that can't decode a video can still show its cover.
 * The box has the MP4 format: size, "uuid", this id and a JPEG. In WebM files it is inside a void element.
 */
export const COVER_ID = 'novaru.filmcover'
