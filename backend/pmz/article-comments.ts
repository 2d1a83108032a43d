/*
 * Serves the comments below parenting articles: threads with likes, new comments and their
 * removal. Reading and writing comments both go through `requireReadable`, so a withdrawn article
 * stays open for discussion among its buyers. A new comment is checked, stored, recorded in the
 * interaction log and then announced to the recipients that the log returns.
 */
import type { ArticleComment, ArticleReply } from 'contract/pmz/article-comments'
import { area } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { validText } from '../shared/request/validation'
import { marks } from '../shared/store/marks'
import { notify } from '../shared/talk/notices'
import type { Comment } from '../shared/talk/comments'
import { articles } from '../shared/text/articles'
import { requireReadable, articleComments } from './articles'
import { removeComment, recordComment } from './interaction-log'
import { answeredCommentId, commentFields } from './comments'
import { requireDecent } from './forbidden-words'

const { route, publicRoute } = area('pmz')

const likes = marks('parenting comment like')

const replyOf = (comment: Comment): ArticleReply => commentFields(articleComments, comment)
/**
 * Replies are mapped with `replyOf`, not `threadOf`, so a thread is one level deep and its replies
 * carry no like fields. Guests get 0 for `isLike`.
 */
const threadOf = (comment: Comment, me?: Person): ArticleComment => ({
  ...replyOf(comment),
  isLike: me && likes.has(me.id, comment.id) ? 1 : 0,
  commentLikeCount: likes.count(comment.id),
  children: articleComments.replies(comment.id).map(replyOf),
})

publicRoute('POST pmzArticleComment/selectTree', ({ data, me }) => {
  const { id } = requireReadable(data.articleId, me)
  return {
    list: articleComments.list(id, data).map((comment) => threadOf(comment, me)),
    total: articleComments.count(id),
  }
})
route('POST pmzArticleComment/save', ({ me, data }) => {
  const article = requireReadable(data.articleId, me)
  const content = validText(data.content, 120)
  // Runs before `add`, so a refused text is neither stored nor announced.
  requireDecent(content)
  const comment = articleComments.add(me, article.id, content, answeredCommentId(articleComments, data))
  for (const recipient of recordComment(comment, { about: 'article', ...article }))
    notify(recipient, 'pmz', '新评论', `${me.nickname}在《${article.title}》下说：${content}`)
})
route('POST pmzArticleComment/delete', ({ me, data }) => {
  // The callback tells `remove` who wrote the article that a comment belongs to.
  removeComment(articleComments.remove(me, data.text, (id) => articles.get(id)?.personId))
})
route('POST comment/like', ({ me, data }) => {
  // Likes for unknown comments are ignored without an error. Taking a like back needs no such
  // lookup, so it also works after the comment is gone.
  const comment = articleComments.get(String(data.commentId))
  if (comment) likes.set(me.id, comment.id, true)
})
route('POST comment/like/unLike', ({ me, data }) => likes.set(me.id, String(data.commentId), false))
