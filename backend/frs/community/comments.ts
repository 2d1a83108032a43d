/*
 * Serves comments on community posts and the notices that tell authors about them. Threads have
 * two levels: a first comment and its replies, which all carry its id as `parentId`. `addComment`
 * stores the comment, then notifies the authors and updates the heat of the post. Deleting removes
 * the notices and updates the heat as well, so the three stay consistent.
 */
import type { CommunityComment, ReceivedComment } from 'contract/frs/community'
import { area, idsIn, pagination, Refusal } from '../../shared/request/area'
import type { Comment } from '../../shared/talk/comments'
import { people, personIdOf, type Person } from '../../shared/request/people'
import { table, type Row } from '../../shared/store'
import { timeText } from '../../shared/time/times'
import { postSummary, requirePost, posts, threads, updateHeat, writerOf, type Post } from './posts'

const { publicRoute, route } = area('frs')

const MAX_LENGTH = 120

/** A notice about a comment, for the author of the post or of the answered comment. */
interface CommentNotice extends Row {
  personId: string
  fromId: string
  postId: string
  commentId: string
  /** Id of the first comment in the thread. Empty if this is the first comment. */
  threadId: string
  /**
   * True if the receiver wrote the answered comment, false if they are told only as the author of
   * the post.
   */
  isAnswer: boolean
  text: string
}
const commentNotices = table<CommentNotice>('community_heard', 'personId', 'commentId', 'threadId')

const commentOf = (comment: Comment): CommunityComment => ({
  id: comment.id,
  parentId: comment.parentId || '0',
  content: comment.text,
  createDate: timeText(comment.createdAt),
  userEntity: writerOf(comment.personId),
  replyUserEntity: comment.answered ? writerOf(comment.answered) : null,
  count: comment.parentId ? 0 : threads.countReplies(comment.id),
})

function notifyAuthors({ id: commentId, personId: fromId, answered, parentId, text, createdAt }: Comment, post: Post) {
  // The set gives a post author whose own comment is answered a single notice, marked as an
  // answer.
  for (const personId of new Set([post.personId, answered])) {
    // Nobody is notified of their own comment. The lookup also skips deleted people and the
    // missing `answered` of a first comment.
    if (personId === fromId || !people.get(personId)) continue
    const isAnswer = personId === answered
    commentNotices.add({ personId, fromId, postId: post.id, commentId, threadId: parentId, isAnswer, text, createdAt })
  }
}
export function addComment(me: Person, post: Post, text: unknown, answerId?: string, createdAt?: number): Comment {
  // Spreading counts code points, so an emoji such as 👍 counts as one character instead of two.
  if ([...String(text)].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const comment = threads.add(me, post.id, text, answerId, createdAt)
  notifyAuthors(comment, post)
  updateHeat(post.id)
  return comment
}

publicRoute('GET vaxisubjectcomment/list', ({ data }) => {
  const { subjectReplyId, parentId } = data
  // A missing `parentId` or "0" asks for the first comments of the post, any other number for the
  // replies in that thread.
  return (Number(parentId) ? threads.replies(parentId) : threads.list(subjectReplyId)).map(commentOf)
})
route('POST vaxisubjectcomment', ({ me, data }) => {
  const { subjectReplyId, parentId, replyUserId, content } = data
  const post = requirePost(subjectReplyId)
  if (!Number(parentId)) return void addComment(me, post, content)
  // If the first comment is gone, the empty array disappears in `flat`, leaving only the replies.
  const thread = [threads.get(String(parentId)) ?? [], threads.replies(parentId)].flat()
  // The request doesn't contain the answered comment, so take the answered user's last one in the thread.
  const answered = replyUserId ? personIdOf(replyUserId) : thread[0]?.personId
  const answer = thread.findLast(({ personId }) => personId === answered)
  if (!answer) throw new Refusal('该评论已删除')
  addComment(me, post, content, answer.id)
})
route('DELETE vaxisubjectcomment', ({ me, data }) => {
  for (const id of idsIn(data)) {
    // The callback looks up the author of the post, who matters for the right to remove a comment.
    const removed = threads.remove(me, id, (postId) => posts.get(postId)?.personId)
    if (!removed) continue
    commentNotices.remove({ commentId: id })
    // Removing a first comment also clears the notices about its replies. For a reply, this
    // matches nothing.
    commentNotices.remove({ threadId: id })
    updateHeat(removed.targetId)
  }
})

route('GET vaxisubjectcomment/received/page', ({ me, data }) => {
  const rows = commentNotices.find({ personId: me.id }, { newest: true, ...pagination(data) })
  const list = rows.map((row): ReceivedComment => ({
    id: row.postId,
    commentUser: { ...writerOf(row.fromId), createDate: timeText(row.createdAt) },
    content: row.text,
    parentId: row.isAnswer ? row.threadId : '0',
    subjectReply: postSummary(requirePost(row.postId)),
  }))
  return { list, total: commentNotices.count({ personId: me.id }) }
})
