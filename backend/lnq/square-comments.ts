/*
 * Serves the comments under posts and the list of likes and comments that concern a user. Comments
 * form two levels: a top one starts a thread, and replies name the user they answer. Adding a
 * comment also records an interaction for the post's author and the answered user, and deleting
 * one removes the interactions of its whole thread. `interactionMessages` later joins these
 * records with the current post, names and counts.
 */
import type { Interaction, SquareComment } from 'contract/lnq/square'
import { area, pagination } from '../shared/request/area'
import { authorOf, findPerson, userIdIn } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { oneOf } from '../shared/store'
import type { Comment } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'
import {
  COMMENT,
  removeInteractions,
  SENT_COMMENT,
  SENT_LIKE,
  addInteraction,
  interactions,
  LIKE,
} from './interactions'
import { profileOf, requireActive } from './profiles'
import { filesOf, likes, findPost, posts, postComments } from './square'

const { route, publicRoute } = area('lnq')

function authorData(personId: string) {
  const { nickname, header } = authorOf(personId)
  return { name: nickname, picture: profileOf(personId).headImage || header }
}

/**
 * A comment without a parent shows how many replies it has; a reply shows whom it answers instead.
 */
function commentOf({ id, parentId, answered, personId, text, createdAt }: Comment): SquareComment {
  const { name, picture } = authorData(personId)
  return {
    commentId: id,
    rootId: parentId,
    userId: userIdIn('lnq', personId),
    userAvatar: picture,
    userNickname: name,
    content: text,
    createTime: timeText(createdAt),
    ...(parentId
      ? { replyToUserId: userIdIn('lnq', answered), replyToUserNickname: authorOf(answered).nickname }
      : { commentNum: postComments.countReplies(id) }),
  }
}
publicRoute('GET squareComment/comments/:id', ({ context }) =>
  postComments.list(findPost(context.req.param('id')).id, {}).map(commentOf),
)
publicRoute('GET squareComment/comments/replies/:id', ({ context }) =>
  postComments.replies(context.req.param('id')).map(commentOf),
)

const MAX_LENGTH = 120
route('POST squareComment/comments', ({ me, data }) => {
  requireActive(me)
  const post = findPost(data.squareId)
  // Empty for a comment that starts a thread of its own.
  const thread = String(data.rootId || data.parentId || '')
  const recipientId = findPerson(data.replyToUserId)?.id
  // The request doesn't contain the answered comment, so take the answered user's last one in the thread.
  const reply = thread ? postComments.replies(thread).findLast(({ personId }) => personId === recipientId) : undefined
  // Answers the reply found above, or else the comment that starts the thread.
  const comment = postComments.add(me, post.id, validText(data.content, MAX_LENGTH), reply?.id ?? thread)
  addInteraction({ personId: me.id, postId: post.id, kind: 'comment', commentId: comment.id }, [
    post.personId,
    comment.answered,
  ])
})
route('DELETE squareComment/comments/:id', ({ me, context }) => {
  const id = context.req.param('id')
  // Read before the removal, while the replies can still be listed; their interactions have to go,
  // too.
  const thread = postComments.replies(id).map(({ id }) => id)
  // The callback names the post's author, who may delete comments of others under the own post.
  const removed = postComments.remove(me, id, (postId) => posts.get(postId)?.personId)
  if (removed) removeInteractions({ postId: removed.targetId, commentId: oneOf([removed.id, ...thread]) })
})

/**
 * The first argument is the author's name and the second tells whether the post is the reader's
 * own. A reply to the reader's comment under the reader's own post therefore reads as a comment on
 * the post.
 */
const descriptions = {
  [SENT_LIKE]: (author: string) => `赞了${author}的动态`,
  [LIKE]: () => '赞了你的动态',
  [COMMENT]: (_: string, isMine: boolean) => (isMine ? '评论了你的动态' : '回复了你的评论'),
  [SENT_COMMENT]: (author: string) => `评论了${author}的动态`,
}
route('POST user/interactionMessages', ({ me, data }) => {
  const type = Number(data.messageType)
  // An unknown type gives entries of all types; a missing one becomes NaN and does the same.
  const match = { personId: me.id, ...(type in descriptions && { type: type as keyof typeof descriptions }) }
  const records = interactions.find(match, { newest: true, ...pagination(data) }).map((entry): Interaction => {
    // An entry without a post is still listed, with its post fields empty or undefined.
    const post = posts.get(entry.postId)
    const [author, sender] = [authorData(post?.personId ?? ''), authorData(entry.byId)]
    const isMine = post?.personId === me.id
    return {
      messageId: entry.id,
      messageType: entry.type,
      messageTypeDesc: descriptions[entry.type](isMine ? '自己' : author.name, isMine),
      squareId: entry.postId,
      squareContent: post?.content,
      squareFiles: post && filesOf(post),
      squareUserId: post ? userIdIn('lnq', post.personId) : '',
      squareUserNickname: author.name,
      squareUserAvatar: author.picture,
      interactUserId: userIdIn('lnq', entry.byId),
      interactUserNickname: sender.name,
      interactUserAvatar: sender.picture,
      commentContent: entry.commentId && postComments.get(entry.commentId)?.text,
      commentId: entry.commentId,
      createTime: timeText(entry.createdAt),
      likeNum: likes.count(entry.postId),
      commentNum: postComments.count(entry.postId),
    }
  })
  return { records, total: interactions.count(match) }
})
