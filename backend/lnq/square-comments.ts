import type { Interaction, SquareComment } from 'contract/lnq/square'
import { area, pagination } from '../shared/request/area'
import { authorOf, findPerson, userIdIn } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { oneOf } from '../shared/store'
import type { Comment } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'
import { COMMENT, forgetInteractions, GIVEN_COMMENT, GIVEN_LIKE, interact, interactions, LIKE } from './interactions'
import { profileOf, requireNormal } from './profiles'
import { filesOf, likes, postBy, posts, remarks } from './square'

const { route, publicRoute } = area('lnq')

/** Returns the name and picture of a user in the dating mini-app. */
function faceOf(personId: string) {
  const { nickname, header } = authorOf(personId)
  return { name: nickname, picture: profileOf(personId).headImage || header }
}

function commentOf({ id, parentId, answered, personId, text, createdAt }: Comment): SquareComment {
  const { name, picture } = faceOf(personId)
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
      : { commentNum: remarks.countReplies(id) }),
  }
}
publicRoute('GET squareComment/comments/:id', ({ context }) =>
  remarks.list(postBy(context.req.param('id')).id, {}).map(commentOf),
)
publicRoute('GET squareComment/comments/replies/:id', ({ context }) =>
  remarks.replies(context.req.param('id')).map(commentOf),
)

const MAX_LENGTH = 120
route('POST squareComment/comments', ({ me, data }) => {
  requireNormal(me)
  const post = postBy(data.squareId)
  const thread = String(data.rootId || data.parentId || '')
  const answeredId = findPerson(data.replyToUserId)?.id
  // Requests name the answered user, so use their last reply in the thread.
  const reply = thread ? remarks.replies(thread).findLast(({ personId }) => personId === answeredId) : undefined
  const comment = remarks.add(me, post.id, validText(data.content, MAX_LENGTH), reply?.id ?? thread)
  const isNew = !interactions.first({ personId: me.id, postId: post.id, commentId: comment.id })
  if (isNew)
    interact({ personId: me.id, postId: post.id, kind: 'comment', commentId: comment.id }, [
      post.personId,
      comment.answered,
    ])
})
route('DELETE squareComment/comments/:id', ({ me, context }) => {
  const id = context.req.param('id')
  const thread = remarks.replies(id).map(({ id }) => id)
  const removed = remarks.remove(me, id, (postId) => posts.get(postId)?.personId)
  if (removed) forgetInteractions({ postId: removed.targetId, commentId: oneOf([removed.id, ...thread]) })
})

const words = {
  [GIVEN_LIKE]: (author: string) => `赞了${author}的动态`,
  [LIKE]: () => '赞了你的动态',
  [COMMENT]: (_: string, isMine: boolean) => (isMine ? '评论了你的动态' : '回复了你的评论'),
  [GIVEN_COMMENT]: (author: string) => `评论了${author}的动态`,
}
route('POST user/interactionMessages', ({ me, data }) => {
  const type = Number(data.messageType)
  const match = { personId: me.id, ...(type in words && { type: type as keyof typeof words }) }
  const records = interactions.find(match, { newest: true, ...pagination(data) }).map((line): Interaction => {
    const post = posts.get(line.postId)
    const [author, by] = [faceOf(post?.personId ?? ''), faceOf(line.byId)]
    const isMine = post?.personId === me.id
    return {
      messageId: line.id,
      messageType: line.type,
      messageTypeDesc: words[line.type](isMine ? '自己' : author.name, isMine),
      squareId: line.postId,
      squareContent: post?.content,
      squareFiles: post && filesOf(post),
      squareUserId: post ? userIdIn('lnq', post.personId) : '',
      squareUserNickname: author.name,
      squareUserAvatar: author.picture,
      interactUserId: userIdIn('lnq', line.byId),
      interactUserNickname: by.name,
      interactUserAvatar: by.picture,
      commentContent: line.commentId && remarks.get(line.commentId)?.text,
      commentId: line.commentId,
      createTime: timeText(line.createdAt),
      likeNum: likes.count(line.postId),
      commentNum: remarks.count(line.postId),
    }
  })
  return { records, total: interactions.count(match) }
})
