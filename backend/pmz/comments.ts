/*
 * Turns stored comments into the app's format and finds out which comment a reply answers, using
 * threads that are one level deep.
 */
import { authorOf, userIdIn } from '../shared/request/people'
import type { Data } from '../shared/request/area'
import type { Comment, comments } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'

type Comments = ReturnType<typeof comments>

export function commentFields(all: Comments, { id, personId, text, createdAt, parentId, answered }: Comment) {
  const { nickname, header } = authorOf(personId)
  // An answer to the thread's first author needs no name.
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

/** Returns the id of the comment that is answered, or an empty string for a new thread. */
export function answeredCommentId(all: Comments, { parentId, replyUserId }: Data): string {
  if (!Number(parentId)) return ''
  const thread = all.replies(parentId)
  // Picks the person's last comment in the thread, or the thread's first comment if they have none
  // there.
  return thread.findLast(({ personId }) => userIdIn('pmz', personId) === String(replyUserId))?.id ?? String(parentId)
}
