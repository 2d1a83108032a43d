/**
 * A film carries its cover behind everything that players read, so that who can't decode films can show it: a box as films
 * are made of them, with its size, "uuid", this id and the picture, a JPEG. In WebM it lies in an element that is said to
 * be empty.
 */
export const COVER_ID = 'novaru.filmcover'
