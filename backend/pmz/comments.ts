import { authorOf, userIdIn } from '../shared/request/people'
import type { Data } from '../shared/request/area'
import type { Comment, comments } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'

type Comments = ReturnType<typeof comments>

/**
 * Returns the fields that comments on videos and articles have in common: author, text, time and the user who is
 * answered.
 */
export function commentFields(all: Comments, { id, personId, text, createdAt, parentId, answered }: Comment) {
  const { nickname, header } = authorOf(personId)
  // Replies to the thread's first comment don't show whom they answer.
  const isToFirst = !parentId || all.get(parentId)?.personId === answered
  return {
    id,
    userId: userIdIn('pmz', personId),
    userName: nickname,
    userImg: header,
    content: text,
    createTime: timeText(createdAt),
    replyUserName: isToFirst ? null : authorOf(answered).nickname,
  }
}

/**
 * Returns the id of the answered comment: the last one in the thread by the named user, otherwise the first comment.
 * Empty if the comment starts a thread.
 */
export function answeredCommentId(all: Comments, { parentId, replyUserId }: Data): string {
  if (!Number(parentId)) return ''
  const thread = all.replies(parentId)
  return thread.findLast(({ personId }) => userIdIn('pmz', personId) === String(replyUserId))?.id ?? String(parentId)
}
