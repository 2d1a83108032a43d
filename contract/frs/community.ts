import type { Id, Listed } from '../values'

/** Something to talk about. The platform sets it. */
export interface CommunityTopic {
  id: Id
  subject: string
  /** Address of the cover. */
  img: string
  /** How many people have written about it. */
  count?: number | null
  isHot?: 0 | 1 | null
}

/** Someone in the community. */
export interface CommunityWriter {
  id: Id
  header?: string | null
  username: string
}

/** What a member has written about a topic. */
export interface CommunityPost {
  id: Id
  userId: Id
  userEntity: CommunityWriter & {
    createDate?: string | null
    /** 1 while the viewer follows them; `attentionId` ends it. */
    attentionRelationship?: 0 | 1 | null
    attentionId?: Id | null
  }
  vaxiSubjectEntity: Pick<CommunityTopic, 'id' | 'subject' | 'count'>
  content: string
  /** Addresses joined by ",", up to 6; empty for none. */
  img?: string | null
  createDate: string
  /** How often others have looked at it. */
  click: number
  commentCount?: number | string | null
  like?: number | null
  /** The viewer's own like. */
  vaxiSubjectReplyLikeEntity?: PostLike | null
  /** Only in the list of posts that someone has commented on: what they said. */
  commentId?: Id
  comment?: string
}
export interface PostLike {
  id: Id
}

export interface CommunityComment {
  id: Id
  /** 0 on the first level, else the comment of the first level whose thread it belongs to. */
  parentId: Id
  content: string
  createDate?: string | null
  userEntity: CommunityWriter
  /** In a thread: who is answered. */
  replyUserEntity?: Pick<CommunityWriter, 'username'> | null
  /** How many answers its thread has; only on the first level. */
  count?: number | null
}

/** Someone's home in the community. Counts that are missing are 0. */
export interface CommunityPerson extends CommunityWriter {
  /** Of the province. */
  priovinceName?: string | null
  areaName?: string | null
  /** Whom they follow, and who follows them. */
  attentionCount?: number | null
  countFans?: number | null
  receivedLikeCount?: number | null
  /** Posts that they have written, liked and commented on. */
  subjectCount?: number | null
  likeCount?: number | null
  replyCount?: number | null
}

/** A row of the people whom the viewer follows, or who follow the viewer. */
export interface CommunityFollow extends Partial<CommunityWriter> {
  /** 1 each follows the other, 2 only the viewer, 3 neither, 4 only the other. */
  isMutualFollow?: 1 | 2 | 3 | 4 | null
  /** Ends it. */
  attentionId?: Id | null
  /** Read where `id`, `username` or `header` is missing. */
  userId?: Id
  nickname?: string | null
  avatar?: string | null
}

type PostInShort = Pick<CommunityPost, 'img' | 'content'>
/** `id` is the post's, here as below. */
export interface ReceivedLike {
  id: Id
  likeUser: Omit<CommunityWriter, 'id'>
  /** Shown as it is. */
  time: string
  subjectReply: PostInShort
}
export interface ReceivedComment {
  id: Id
  /** `createDate`: when they said it, shown as it is. */
  commentUser: Omit<CommunityWriter, 'id'> & { createDate: string }
  content: string
  /** 0 when it is said about the post, else it answers the member in this thread. */
  parentId: Id
  subjectReply: PostInShort
}

declare module 'contract' {
  interface Business {
    'GET vaxisubject/list': { ask: { page: number; limit: number }; answer: CommunityTopic[] | null }
    'GET vaxisubject/:id': { answer: CommunityTopic }

    /**
     * Posts about a topic: "other" by how much they are liked, "recent" by time. Or those of a person: 1 written, 2
     * liked, 3 commented on. Or all of them.
     */
    'GET vaxisubjectreply/page': {
      ask:
        | { recent: 'other' | 'recent'; subjectId: Id; page: number; limit: number }
        | { page: number; limit: number; userId: Id; type: 1 | 2 }
        | { page: number; limit: number; userId: Id; type: 3; parentId: 0 }
        | { page: 1; limit: number }
      answer: Listed<CommunityPost>
    }
    'GET vaxisubjectreply/:id': { answer: CommunityPost }
    /** Up to 1000 characters and 6 pictures, whose addresses are joined by ",". */
    'POST vaxisubjectreply': { ask: { subjectId: Id; img: string; content: string }; answer: null }

    'POST vaxisubjectreplylike': { ask: { subjectReplyId: Id }; answer: PostLike }
    /** Ids of likes. */
    'DELETE vaxisubjectreplylike': { ask: [Id]; answer: null }
    'GET vaxisubjectreplylike/received/page': { ask: { page: number; limit: number }; answer: Listed<ReceivedLike> }

    /** All of a post's first level (`parentId` 0), or of a thread. */
    'GET vaxisubjectcomment/list': { ask: { subjectReplyId: Id; parentId: Id }; answer: CommunityComment[] | null }
    /** An answer to someone in a thread names them. */
    'POST vaxisubjectcomment': {
      ask: { level: 0; subjectReplyId: Id; content: string } & (
        { parentId: 0; replyUserId?: undefined } | { parentId: Id; replyUserId: Id }
      )
      answer: null
    }
    /** Ids of comments. */
    'DELETE vaxisubjectcomment': { ask: [Id]; answer: null }
    'GET vaxisubjectcomment/received/page': { ask: { page: number; limit: number }; answer: Listed<ReceivedComment> }

    /** The chat reads the other one's name and picture here too. */
    'GET api/vaxi/user/getInfoById/:id': { answer: CommunityPerson }
    /** Who follows the viewer (1), or whom they follow (2); `username` is searched for and may be empty. */
    'GET vaxiattention/page': {
      ask: { page: number; limit: number; username: string; type: 1 | 2 }
      answer: Listed<CommunityFollow>
    }
    /** Answers the id that ends it. */
    'POST vaxiattention': { ask: { userId: Id }; answer: { id: Id } }
    'DELETE vaxiattention': { ask: [Id]; answer: null }
  }
}
