export type FileKind = 'picture' | 'video' | 'sound' | 'pdf'
