/** Something to talk about. The platform sets it. */
export interface CommunityTopic {
  id: string
  subject: string
  img: string
  /** How many people have written about it. */
  count: number
  isHot: 0 | 1
}

/** Someone in the community. */
export interface CommunityWriter {
  id: string
  header: string
  username: string
}

/** What a member has written about a topic. */
export interface CommunityPost {
  id: string
  subjectId: string
  userId: string
  userEntity: CommunityWriter & {
    /** 1 while the viewer follows them; `attentionId` ends it. */
    attentionRelationship: 0 | 1
    attentionId: string
  }
  vaxiSubjectEntity: Pick<CommunityTopic, 'id' | 'subject' | 'count'>
  content: string
  /** Addresses joined by ",". */
  img: string
  createDate: string
  /** How often others have looked at it. */
  click: number
  commentCount: number
  like: number
  /** The viewer's own like. */
  vaxiSubjectReplyLikeEntity: { id: string } | null
}
/** A post that someone has commented on, with what they said. */
export interface CommentedPost extends CommunityPost {
  commentId: string
  comment: string
}

export interface CommunityComment {
  id: string
  subjectReplyId: string
  /** "0" on the first level, else the comment whose thread it belongs to. */
  parentId: string
  content: string
  createDate: string
  userEntity: CommunityWriter
  /** In a thread: who is answered. */
  replyUserEntity: Pick<CommunityWriter, 'username'> | null
  /** How many answers its thread has. */
  count: number
}

/** Someone's home in the community. */
export interface CommunityPerson extends CommunityWriter {
  /** Empty until they have shared their number with the viewer. */
  mobile: string
  priovinceName: string
  areaName: string
  /** Whom they follow, and who follows them. */
  attentionCount: number
  countFans: number
  receivedLikeCount: number
  /** Posts that they have written, liked and commented on. */
  subjectCount: number
  likeCount: number
  replyCount: number
}

/** A row of the people whom the viewer follows, or who follow the viewer. */
export interface CommunityFollow extends CommunityWriter {
  /** 1 each follows the other, 2 only the viewer, 3 neither, 4 only the other. */
  isMutualFollow: 1 | 2 | 3 | 4
  attentionId: string
}

type PostInShort = Pick<CommunityPost, 'id' | 'img' | 'content'>
export interface ReceivedLike {
  id: string
  likeUser: CommunityWriter
  time: string
  subjectReply: PostInShort
}
export interface ReceivedComment {
  id: string
  commentUser: CommunityWriter & { createDate: string }
  content: string
  parentId: string
  /** Who is answered; empty when it is said about the post. */
  replyUserId: string
  subjectReply: PostInShort
}

/** What the platform publishes for founders. */
export interface BusinessNews {
  id: string
  title: string
  img: string
  createDate: string
  /** The publisher. */
  header: string
  username: string
  /** Its column. */
  name: string
  content: string
}
