/** What belongs to a textbook: units of knowledge points, as videos and slides. */
export interface ThinkTank {
  id: string
  title: string
  cover: string
  subject: string
  /** The volume. */
  semester: string
  /** The grade. */
  classType: string
  /** Of the textbook. */
  version: string
  /** 1: a favourite of the user. */
  isCollect: 0 | 1
}

/** A film; what isn't one has slides. */
export const FILM = '视频'

export interface KnowledgePoint {
  id: string
  type: string
  title: string
  detail: string
  cover: string
  /** Of a film. */
  fileUrl: string
}
export interface ThinkTankUnit {
  /** Its number in the book. */
  unit: string
  knowledgePoints: KnowledgePoint[]
}
export interface KnowledgePointSlides {
  title: string
  imageUrls: string[]
}
