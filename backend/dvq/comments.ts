import type { KnowledgeComment, KnowledgeReply } from 'contract/dvq/comments'
import { area, Refusal } from '../shared/request/area'
import type { Comment } from '../shared/talk/comments'
import { mayNotifyOfComment, notify } from '../shared/talk/notices'
import { authorOf, people, userIdIn } from '../shared/request/people'
import { timeText } from '../shared/time/times'
import { remarks, visible } from './knowledge'

const { route, publicRoute } = area('dvq')

const said = ({ id, personId, text }: Comment) => ({
  id,
  userId: userIdIn('dvq', personId),
  userAvatar: authorOf(personId).header,
  userNickname: authorOf(personId).nickname,
  content: text,
})
const commentOf = (comment: Comment): KnowledgeComment => ({
  ...said(comment),
  updateTime: timeText(comment.createdAt),
  commentNum: remarks.replies(comment.id).length,
})
const replyOf = (reply: Comment): KnowledgeReply => ({
  ...said(reply),
  createTime: timeText(reply.createdAt),
  replyToUserNickname: authorOf(reply.answered).nickname,
})

publicRoute('GET knowledge/comments/:id', ({ me, context }) =>
  remarks.list(visible(context.req.param('id'), me).id).map(commentOf),
)
publicRoute('GET knowledge/comment/:id', ({ me, context }) => {
  const replies = remarks.replies(context.req.param('id'))
  if (replies.length) visible(replies[0].targetId, me)
  return replies.map(replyOf)
})

const MAX_LENGTH = 300
route('POST knowledge/comments', ({ me, data }) => {
  const item = visible(data.knowledgeId, me)
  if ([...String(data.content ?? '')].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const { answered, text } = remarks.add(me, item.id, data.content, String(data.rootId || data.parentId || ''))
  const news = new Map([
    [item.personId, '评论了您的作品'],
    [answered, '回复了您'],
  ])
  news.delete(me.id)
  for (const [personId, what] of news)
    if (people.get(personId) && mayNotifyOfComment(me.id, personId))
      notify(personId, 'dvq', '评论', `${me.nickname}${what}《${item.title}》：${text}`)
})
route('DELETE knowledge/comments/:id', ({ me, context }) =>
  remarks.remove(me, context.req.param('id'), () => undefined),
)
