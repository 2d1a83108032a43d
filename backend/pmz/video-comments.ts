/*
 * Serves the comments under videos and the likes on them. Comments live in `videoComments`, likes
 * in a separate set of marks, and `commentFor` joins both for the viewer. Saving a comment also
 * logs the interaction, which yields the users to notify.
 */
import type { VideoComment } from 'contract/pmz/video-comments'
import { area, Refusal } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { marks } from '../shared/store/marks'
import type { Comment } from '../shared/talk/comments'
import { notify } from '../shared/talk/notices'
import { removeComment, recordComment } from './interaction-log'
import { answeredCommentId, commentFields } from './comments'
import { videoComments, videoIn } from './videos'
import { requireDecent } from './forbidden-words'

const { route, publicRoute } = area('pmz')

export const videoCommentLikes = marks('children video comment like')

/**
 * Guests get `isLike` 0. Replies have `childrenNum` null, and top-level comments have the parent
 * '0'.
 */
const commentFor = (comment: Comment, me?: Person): VideoComment => ({
  ...commentFields(videoComments, comment),
  isLike: me && videoCommentLikes.has(me.id, comment.id) ? 1 : 0,
  likeCount: videoCommentLikes.count(comment.id),
  childrenNum: comment.parentId ? null : videoComments.countReplies(comment.id),
  parentId: comment.parentId || '0',
})
/**
 * Checks the video as well, so that comments under a private video stay hidden from others.
 */
function commentIn(id: unknown, me?: Person): Comment {
  const comment = videoComments.get(String(id))
  if (!comment) throw new Refusal('该评论已删除')
  videoIn(comment.targetId, me)
  return comment
}

publicRoute('POST pmzVideoComment/selectTree', ({ data, me }) => {
  // A parent of 0, null or nothing means the top level, which needs `videoId` instead.
  if (Number(data.parentId)) {
    const replies = videoComments.replies(commentIn(data.parentId, me).id)
    return { list: replies.map((reply) => commentFor(reply, me)), total: replies.length }
  }
  const { id } = videoIn(data.videoId, me)
  return { list: videoComments.list(id).map((comment) => commentFor(comment, me)), total: videoComments.count(id) }
})
route('POST pmzVideoComment/save', ({ me, data }) => {
  const video = videoIn(data.videoId, me)
  const content = validText(data.content, 300)
  requireDecent(content)
  const comment = videoComments.add(me, video.id, content, answeredCommentId(videoComments, data))
  for (const recipient of recordComment(comment, { about: 'video', ...video }))
    notify(recipient, 'pmz', '视频评论', `${me.nickname}在视频《${video.title}》下说：${content}`)
  return { id: comment.id }
})
route('POST pmzVideoComment/delete', ({ me, data }) => {
  removeComment(videoComments.remove(me, data.text, () => undefined))
})
route('POST pmzVideoCommentLike/save', ({ me, data }) =>
  videoCommentLikes.set(me.id, commentIn(data.videoCommentId, me).id, true),
)
// Despite the route's name, the body is a comment id. It isn't looked up, so a like can be removed
// even if the comment is no longer visible.
route('POST pmzVideoCommentLike/deleteByVideoId', ({ me, data }) =>
  videoCommentLikes.set(me.id, String(data.text), false),
)
