/** Accepted file types for uploads. */
export type FileKind = 'picture' | 'video' | 'sound' | 'pdf'
