/** What an upload may be asked to be. */
export type FileKind = 'picture' | 'video' | 'sound' | 'pdf'
