/*
 * Turns stored likes and comments into the entries that a user sees, newest first and in pages.
 * One page function, given different matches, backs the five list routes. For each row it looks up
 * the other person, the comment and the video or article at the time of the request, because the
 * row holds only their ids. A separate route leads from a comment's id to its article.
 */
import type { Interaction } from 'contract/pmz/interactions'
import { area, pagination, Refusal, type Data } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import type { Match } from '../shared/store'
import { articles } from '../shared/text/articles'
import { timeText } from '../shared/time/times'
import { requireReadable, articleComments } from './articles'
import { interactions, type StoredInteraction } from './interaction-log'
import { follows } from './users'
import { videoComments, videos, maySee } from './videos'

const { route } = area('pmz')

/** What a tap opens (`jump`) and which badge is shown (`type`), by kind of interaction. */
const links = {
  'like article': { jump: '3', type: '3' },
  'comment article': { jump: '6', type: '7' },
  'like video': { jump: '8', type: '4' },
  'comment video': { jump: '10', type: '9' },
} as const
const targetNames = { article: '文章', video: '视频' }

/**
 * Words the row from the viewer's side. An own like of another's video gives 你赞了TA的视频, one of the
 * user's own video 你赞了自己的视频, and a received like 赞了你的视频, where `who` is empty.
 */
function wordsFor({ kind, about, isOwn, personId, otherId }: StoredInteraction, answered?: string): string {
  const who = isOwn ? '你' : ''
  const whose = isOwn ? (otherId === personId ? '自己的' : 'TA的') : '你的'
  if (kind === 'like') return `${who}赞了${whose}${targetNames[about]}`
  // It is an answer only if the person answered is the one the sentence is about: `otherId` in an
  // own row, the list's user in a received one. An author who is told of a reply between two
  // others therefore reads 评论了你的视频.
  const isAnswer = answered && answered === (isOwn ? otherId : personId)
  return who + (isAnswer ? `回复了${whose}评论` : `评论了${whose}${targetNames[about]}`)
}
/**
 * Codes both directions: '1' if only `me` follows, '2' if both do, '3' if only the other does, and
 * the number 0 if neither does.
 */
function relation(me: Person, other: string): Interaction['isAttention'] {
  const [follow, followed] = [follows.has(me.id, other), follows.has(other, me.id)]
  if (follow) return followed ? '2' : '1'
  return followed ? '3' : 0
}
function interactionFor(interaction: StoredInteraction, me: Person): Interaction {
  const { id, otherId, kind, about, aboutId, commentId, createdAt, read } = interaction
  const { nickname, header } = authorOf(otherId)
  // Likes have an empty `commentId` and skip the lookup. If the comment is not found,
  // `replyContent` stays undefined and the wording is the one for a plain comment.
  const comment = commentId ? (about === 'video' ? videoComments : articleComments).get(commentId) : undefined
  const video = about === 'video' ? videos.get(aboutId) : undefined
  const article = about === 'article' ? articles.get(aboutId) : undefined
  return {
    noticeId: id,
    ...links[`${kind} ${about}`],
    only: commentId || aboutId,
    buyerUserId: article && userIdIn('pmz', article.personId),
    name: nickname,
    headImage: header,
    isAttention: relation(me, otherId),
    title: wordsFor(interaction, comment?.answered),
    createTime: timeText(createdAt),
    replyContent: comment?.text,
    coverImg: video && maySee(video, me) ? video.cover : article?.pictures[0],
    ifRead: read ? 1 : 0,
  }
}

const page =
  (match: Match<StoredInteraction>) =>
  ({ me, data: { pageNumber, pageSize } }: { me: Person; data: Data }) => {
    // `personId` comes last so that a match can't replace it. Rows and `total` use the same object
    // and so count the same set.
    const own = { ...match, personId: me.id }
    const rows = interactions.find(own, { newest: true, ...pagination({ pageNo: pageNumber, pageSize }) })
    return { list: rows.map((interaction) => interactionFor(interaction, me)), total: interactions.count(own) }
  }
route('POST like/all', page({}))
route('POST like/my', page({ kind: 'like', isOwn: true }))
route('POST like/give/me', page({ kind: 'like', isOwn: false }))
route('POST like/my/comment', page({ kind: 'comment', isOwn: true }))
route('POST like/give/me/comment', page({ kind: 'comment', isOwn: false }))

route('POST pmzArticleComment/selectById', ({ me, data }) => {
  const comment = articleComments.get(String(data.id))
  if (!comment) throw new Refusal('该评论已删除')
  return { articleId: requireReadable(comment.targetId, me).id }
})
