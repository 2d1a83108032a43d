import { idOn, writerOf } from '../shared/request/people'
import type { Data } from '../shared/request/area'
import type { Comment, comments } from '../shared/talk/comments'
import { timeText } from '../shared/time/times'

type Comments = ReturnType<typeof comments>

/** What comments on videos and on articles tell alike: who said what, when, and to whom. */
export function saidIn(all: Comments, { id, personId, text, createdAt, parentId, answered }: Comment) {
  const { nickname, header } = writerOf(personId)
  // Whoever answers the first comment of a thread needs no name for it.
  const isToFirst = !parentId || all.get(parentId)?.personId === answered
  return {
    id,
    userId: idOn('pmz', personId),
    userName: nickname,
    userImg: header,
    content: text,
    createTime: timeText(createdAt),
    replyUserName: isToFirst ? null : writerOf(answered).nickname,
  }
}

/** The comment that is answered: the last word of whoever is named, else the one that began the thread. */
export function answeredIn(all: Comments, { parentId, replyUserId }: Data): string {
  if (!Number(parentId)) return ''
  const thread = all.replies(parentId)
  return thread.findLast(({ personId }) => idOn('pmz', personId) === String(replyUserId))?.id ?? String(parentId)
}
