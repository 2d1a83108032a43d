import type { KnowledgeComment } from 'records/dvq/knowledge'
import { area, Refusal } from '../shared/request/area'
import type { Comment } from '../shared/talk/comments'
import { notify } from '../shared/talk/notices'
import { idOn, people, writerOf } from '../shared/request/people'
import { timeText } from '../shared/time/times'
import { remarks, visible } from './knowledge'

const { on, open } = area('dvq')

const commentOf = ({ id, personId, parentId, answered, text, createdAt }: Comment): KnowledgeComment => ({
  id,
  userId: idOn('dvq', personId),
  userAvatar: writerOf(personId).header,
  userNickname: writerOf(personId).nickname,
  content: text,
  createTime: timeText(createdAt),
  updateTime: timeText(createdAt),
  ...(parentId ? { replyToUserNickname: writerOf(answered).nickname } : { commentNum: remarks.replies(id).length }),
})

open('GET knowledge/comments/:id', ({ me, context }) =>
  remarks.list(visible(context.req.param('id'), me).id).map(commentOf),
)
open('GET knowledge/comment/:id', ({ me, context }) => {
  const replies = remarks.replies(context.req.param('id'))
  if (replies.length) visible(replies[0].targetId, me)
  return replies.map(commentOf)
})

const MOST_LETTERS = 300
on('POST knowledge/comments' as string, ({ me, data }) => {
  const item = visible(data.knowledgeId, me)
  if ([...String(data.content ?? '')].length > MOST_LETTERS) throw new Refusal(`不能超过${MOST_LETTERS}字`)
  const { answered, text } = remarks.add(me, item.id, data.content, data.rootId || data.parentId || '')
  const news = new Map([
    [item.personId, '评论了您的作品'],
    [answered, '回复了您'],
  ])
  news.delete(me.id)
  for (const [personId, what] of news)
    if (people.get(personId)) notify(personId, 'dvq', '评论', `${me.nickname}${what}《${item.title}》：${text}`)
})
on('DELETE knowledge/comments/:id', ({ me, context }) => remarks.remove(me, context.req.param('id'), () => undefined))
