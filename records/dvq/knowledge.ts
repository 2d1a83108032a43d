export const [ARTICLE, VIDEO] = ['图文', '视频'] as const
export type KnowledgeType = typeof ARTICLE | typeof VIDEO

/** An article with pictures, or a video, that a teacher has written for pupils. */
export interface KnowledgeRecord {
  id: string
  /** The teacher. */
  userId: string
  userName: string
  header: string
  type: KnowledgeType
  title: string
  /** In lists, and while it is locked, only how it begins. */
  description: string
  subject: string
  /** Of an article. Lists have the first one only. */
  imgList: string[]
  video: { video: string; cover: string }
  /** What reading all of it costs, in yuan; empty: nothing. */
  acount: string
  /** 0 a draft, 1 published. */
  drafts: 0 | 1
  createTime: string
  /** How many have read it. */
  hits: number
  /** 0 as long as the viewer has to pay for it. */
  isLock: 0 | 1
}

export interface KnowledgeComment {
  id: string
  userId: string
  userAvatar: string
  userNickname: string
  content: string
  createTime: string
  updateTime: string
  /** How many answers its thread has; only on the first level. */
  commentNum?: number
  /** In a thread: who is answered. */
  replyToUserNickname?: string
}
