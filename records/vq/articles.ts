/** What a member has written, in short. */
export interface CreationRecord {
  images: string[]
  count: number
}

/** Something that a member of the services mini-app shares: pictures with a text, or a video with one. */
export interface ServicesArticle {
  id: string
  /** The writer. */
  mid: string
  nickname: string
  header: string
  createTime: string
  /** Of the tips that the platform collects; what members write has none. */
  title: string
  content: string
  /** 0 pictures, 1 a video. */
  leixing: 0 | 1
  pictureList: string[]
  videosUrl: string
  /** The video's cover. */
  image: string
  /** 1 a question about work, 2 a work of the member's own. */
  type: 1 | 2
  collectingFlag: 0 | 1
  commentCount: number
}

export interface ServicesArticleComment {
  id: string
  /** The article. */
  aid: string
  /** The writer. */
  mid: string
  /** "-1" on the first level. */
  parentId: string
  nickname: string
  header: string
  content: string
  times: string
  /** In a thread: the name of the one answered. */
  message3: string
  /** The thread, on the first level only. */
  children?: ServicesArticleComment[]
}

/** Someone who can be mentioned. */
export interface Acquaintance {
  id: string
  nickname: string
  header: string
}
