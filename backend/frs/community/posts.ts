/*
 * Stores community posts and their likes and serves the routes to write, list, read and like them.
 * Writing a post also makes its author a participant of the topic. Each post carries a stored
 * `heat` for sorting, which has to be refreshed through `updateHeat` after its likes or comments
 * change, while the counts shown to users are computed on reading. `postOf` turns a stored row
 * into the answer and adds the caller's own follow and like if somebody is logged in.
 */
import type { CommunityPost, CommunityWriter, ReceivedLike } from 'contract/frs/community'
import { area, idsIn, pagination, Refusal, type Data } from '../../shared/request/area'
import { comments } from '../../shared/talk/comments'
import { authorOf, findPerson, userIdIn, type Person } from '../../shared/request/people'
import { not, oneOf, table, type Row } from '../../shared/store'
import { timeText } from '../../shared/time/times'
import { localFiles } from '../../shared/request/uploads'
import { followOf } from './follows'
import { participants, requireTopic, topics } from './topics'

const { publicRoute, route } = area('frs')

export interface Post extends Row {
  topicId: string
  personId: string
  content: string
  pictures: string[]
  views: number
  /** Number of likes and comments, for sorting. */
  heat: number
}
export const posts = table<Post>('community_posts', 'topicId', 'personId')
posts.keepAfterDeletion()
interface Like extends Row {
  personId: string
  postId: string
  /**
   * Author of the liked post, copied here so that received likes can be counted and listed without
   * reading the posts.
   */
  authorId: string
}
const likes = table<Like>('community_likes', 'personId', 'postId', 'authorId')
export const threads = comments('community post')

const MAX_LENGTH = 1000
const MAX_PICTURES = 6

/**
 * `receivedLikeCount` includes likes that users gave to their own posts, unlike the list of
 * received likes below.
 */
export const countsOf = (personId: string) => ({
  receivedLikeCount: likes.count({ authorId: personId }),
  subjectCount: posts.count({ personId }),
  likeCount: likes.count({ personId }),
  replyCount: threads.countThreadsBy(personId),
})
export function writerOf(personId: string): CommunityWriter {
  const { nickname, header } = authorOf(personId)
  return { id: userIdIn('frs', personId), username: nickname, header }
}
export function requirePost(id: unknown): Post {
  const post = posts.get(String(id))
  if (!post) throw new Refusal('帖子不存在或已删除')
  return post
}
/**
 * Counts again instead of adding or subtracting 1, so repeated calls do no harm. With 3 likes and
 * a thread count of 2, the heat becomes 5.
 */
export const updateHeat = (id: string) => posts.change(id, { heat: likes.count({ postId: id }) + threads.count(id) })

export const postSummary = ({ pictures, content }: Post) => ({ img: pictures.join(), content })
function postOf(post: Post, me?: Person): CommunityPost {
  const { id, topicId, personId, views, createdAt } = post
  // Without a caller both stay undefined, which gives the relationship 0, an empty `attentionId`
  // and no like.
  const [follow, like] = me ? [followOf(me.id, personId), likes.first({ personId: me.id, postId: id })] : []
  return {
    ...postSummary(post),
    id,
    userId: userIdIn('frs', personId),
    userEntity: { ...writerOf(personId), attentionRelationship: follow ? 1 : 0, attentionId: follow?.id ?? '' },
    vaxiSubjectEntity: { id: topicId, subject: topics.get(topicId)!.subject, count: participants.count(topicId) },
    createDate: timeText(createdAt),
    click: views,
    commentCount: threads.count(id),
    like: likes.count({ postId: id }),
    vaxiSubjectReplyLikeEntity: like ? { id: like.id } : null,
  }
}

/**
 * All checks come before the first write, so a refused post doesn't leave its author marked as a
 * participant.
 */
export function publish(personId: string, data: Data, createdAt = Date.now()): Post {
  const topic = requireTopic(data.subjectId)
  const content = typeof data.content === 'string' ? data.content : ''
  if (!content.trim()) throw new Refusal('请输入内容')
  // Spreading counts code points, so an emoji stored as two UTF-16 units counts as one. The text
  // itself is kept untrimmed.
  if ([...content].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const pictures = localFiles(data.img)
  // The limit applies to the pictures that `localFiles` returns, not to everything that was sent.
  if (pictures.length > MAX_PICTURES) throw new Refusal(`最多${MAX_PICTURES}张图片`)
  participants.set(personId, topic.id, true)
  return posts.add({ topicId: topic.id, personId, content, pictures, views: 0, heat: 0, createdAt })
}
/**
 * There is at most one like per person and post. For an existing like, the heat is already right
 * and `createdAt` is ignored.
 */
export function like(personId: string, { id: postId, personId: authorId }: Post, createdAt = Date.now()): Like {
  const existing = likes.first({ personId, postId })
  if (existing) return existing
  const like = likes.add({ personId, postId, authorId, createdAt })
  updateHeat(postId)
  return like
}

/**
 * Values of `type` in the list of a user's posts. Any other value means the posts that the user
 * wrote.
 */
const [LIKED, COMMENTED] = [2, 3]
const RECENT = 'recent'

function postsOf(personId: string, data: Data, me?: Person) {
  if (Number(data.type) === LIKED) {
    const rows = likes.find({ personId }, { newest: true, ...pagination(data) })
    // The page relies on the liked posts still existing, because `requirePost` throws for a
    // missing one and thereby fails the whole request.
    return { list: rows.map(({ postId }) => postOf(requirePost(postId), me)), total: likes.count({ personId }) }
  }
  if (Number(data.type) === COMMENTED) {
    // The user's comment is returned along with its post, under names that don't clash with the
    // fields of the post.
    const list = threads.threadsBy(personId, data).map(({ id: commentId, targetId, text: comment }) => ({
      ...postOf(requirePost(targetId), me),
      commentId,
      comment,
    }))
    return { list, total: threads.countThreadsBy(personId) }
  }
  const own = posts.find({ personId }, { newest: true, ...pagination(data) })
  return { list: own.map((post) => postOf(post, me)), total: posts.count({ personId }) }
}

/** With `userId`, lists posts that the user has written, liked or commented on. */
publicRoute('GET vaxisubjectreply/page', ({ me, data }) => {
  if (data.userId) return postsOf(findPerson(data.userId)?.id ?? '', data, me)
  const match = { topicId: data.subjectId ? String(data.subjectId) : undefined }
  // Posts are sorted by heat unless the request asks for recent ones.
  const order = data.recent === RECENT ? {} : { by: 'heat' as const }
  const rows = posts.find(match, { ...order, newest: true, ...pagination(data) })
  return { list: rows.map((post) => postOf(post, me)), total: posts.count(match) }
})
publicRoute('GET vaxisubjectreply/:id', ({ me, context }) => {
  const post = requirePost(context.req.param('id'))
  // Views by others are counted, also without a login. The changed row is returned, so the first
  // such reader of a post with 0 views gets 1.
  return postOf(me?.id === post.personId ? post : posts.change(post.id, { views: post.views + 1 })!, me)
})
route('POST vaxisubjectreply', ({ me, data }) => void publish(me.id, data))

route('POST vaxisubjectreplylike', ({ me, data }) => ({ id: like(me.id, requirePost(data.subjectReplyId)).id }))
route('DELETE vaxisubjectreplylike', ({ me, data }) => {
  // The rows are read before they are removed because their `postId` is needed to update the heat.
  // Likes of other users don't match and are skipped.
  for (const { id, postId } of likes.find({ id: oneOf(idsIn(data)), personId: me.id })) {
    likes.remove({ id })
    updateHeat(postId)
  }
})
route('GET vaxisubjectreplylike/received/page', ({ me, data }) => {
  // Leaves out the likes that callers gave to their own posts.
  const match = { authorId: me.id, personId: not(oneOf([me.id])) }
  const list = likes
    .find(match, { newest: true, ...pagination(data) })
    .map(({ personId, postId: id, createdAt }): ReceivedLike => ({
      id,
      likeUser: writerOf(personId),
      time: timeText(createdAt),
      subjectReply: postSummary(requirePost(id)),
    }))
  return { list, total: likes.count(match) }
})
