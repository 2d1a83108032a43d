/*
 * Lists, adds and removes the comments and replies on knowledge items. Storage is left to
 * `knowledgeComments`, while `visibleItem` decides whether the caller may see the item concerned.
 * A new comment is stored first, because the result tells who was answered and which text the
 * notifications quote.
 */
import type { KnowledgeComment, KnowledgeReply } from 'contract/dvq/comments'
import { area, Refusal } from '../shared/request/area'
import type { Comment } from '../shared/talk/comments'
import { mayNotifyOfComment, notify } from '../shared/talk/notices'
import { authorOf, people, userIdIn } from '../shared/request/people'
import { timeText } from '../shared/time/times'
import { knowledgeComments, visibleItem } from './knowledge'

const { route, publicRoute } = area('dvq')

const commonFields = ({ id, personId, text }: Comment) => ({
  id,
  userId: userIdIn('dvq', personId),
  userAvatar: authorOf(personId).header,
  userNickname: authorOf(personId).nickname,
  content: text,
})
const commentOf = (comment: Comment): KnowledgeComment => ({
  ...commonFields(comment),
  updateTime: timeText(comment.createdAt),
  commentNum: knowledgeComments.replies(comment.id).length,
})
const replyOf = (reply: Comment): KnowledgeReply => ({
  ...commonFields(reply),
  createTime: timeText(reply.createdAt),
  replyToUserNickname: authorOf(reply.answered).nickname,
})

publicRoute('GET knowledge/comments/:id', ({ me, context }) =>
  knowledgeComments.list(visibleItem(context.req.param('id'), me).id).map(commentOf),
)
publicRoute('GET knowledge/comment/:id', ({ me, context }) => {
  const replies = knowledgeComments.replies(context.req.param('id'))
  // The item is only known through a reply. Without replies there is nothing to check, and the
  // caller gets an empty list.
  if (replies.length) visibleItem(replies[0].targetId, me)
  return replies.map(replyOf)
})

const MAX_LENGTH = 300
route('POST knowledge/comments', ({ me, data }) => {
  const item = visibleItem(data.knowledgeId, me)
  // Spreading counts code points, so a simple emoji counts as one character, not as two.
  if ([...String(data.content ?? '')].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const { answered, text } = knowledgeComments.add(
    me,
    item.id,
    data.content,
    String(data.rootId || data.parentId || ''),
  )
  // Keyed by person: if the item's owner is also the one answered, the second entry replaces the
  // first, and they get a single notification, "回复了您".
  const notifications = new Map([
    [item.personId, '评论了您的作品'],
    [answered, '回复了您'],
  ])
  // Nobody is notified of their own comment, whether they own the item or answer themselves.
  notifications.delete(me.id)
  for (const [personId, action] of notifications)
    if (people.get(personId) && mayNotifyOfComment(me.id, personId))
      notify(personId, 'dvq', '评论', `${me.nickname}${action}《${item.title}》：${text}`)
})
route('DELETE knowledge/comments/:id', ({ me, context }) =>
  knowledgeComments.remove(me, context.req.param('id'), () => undefined),
)
