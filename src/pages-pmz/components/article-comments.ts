/*
 * Connects an article's comments to the shared comment component. `list` and `save` translate
 * between the backend's fields and `Remark`, which carries the ids that a later answer needs.
 * Threads have two levels: comments, and replies that all point to their top comment.
 */
import type { ArticleComment, ArticleReply } from 'contract/pmz/article-comments'
import type { Id } from 'contract/values'
import { rowsOf } from '@/common/answers'
import { recentTime } from '@/common/formats'
import { userId } from '@/common/session'
import type { Comment, CommentSource } from '@/components/comment/comments'
import { confirm } from '@/platform/dialogs'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'

interface Remark extends Comment {
  userId: Id
  /** In a thread: the comment that it belongs to. */
  parentId?: Id
}
/**
 * Only the current user's own remarks may be deleted. An empty `replyUserName` becomes
 * `undefined`.
 */
const remarkOf = (comment: ArticleReply | ArticleComment, parentId?: Id): Remark => ({
  id: comment.id,
  userId: comment.userId,
  parentId,
  face: comment.userImg || '/pages-pmz/static/gerentx.png',
  name: comment.userName,
  text: comment.content,
  time: comment.time || recentTime(comment.createTime),
  to: ('replyUserName' in comment && comment.replyUserName) || undefined,
  mayDelete: comment.userId === userId('pmz'),
})

const PAGE = 50
/** What is said under an article. */
export function articleComments(articleId: Id): CommentSource {
  return {
    async list() {
      const found: ArticleComment[] = []
      // Stops at the first page with fewer than 50 rows: 120 comments take three requests, and so
      // do exactly 100, the last one being empty.
      for (let pageNo = 1; ; pageNo++) {
        const ask = { pageNo, pageSize: PAGE, articleId, parentId: 0 } as const
        const { rows } = rowsOf(await request(pmzApi.pmzArticleComment, ask, 'POST'))
        found.push(...rows)
        if (rows.length < PAGE) break
      }
      return found.map((comment) => ({
        ...remarkOf(comment),
        children: (comment.children ?? []).map((reply) => remarkOf(reply, comment.id)),
      }))
    },
    async save(content, answered) {
      const { id, parentId, userId: replyUserId, name: replyUserName } = (answered ?? {}) as Partial<Remark>
      const { data: me } = await request(pmzApi.GetUser, {})
      // Awaited before saving, so if this request fails, nothing is stored.
      await request(pmzApi.pmzAutoResponseByWord, { state: 1, sensitiveWord: content }, 'POST')
      // Answering reply 9 under comment 4 gives parent 4, as does answering comment 4 itself.
      const thread = id ? { parentId: parentId ?? id, replyUserId, replyUserName } : {}
      const writer = { userId: me.buyerUserId, userName: me.name, userImg: me.headImage }
      return request(pmzApi.pmzArticleCommentsave, { articleId, content, ...writer, ...thread }, 'POST')
    },
    async remove({ id }) {
      if (!(await confirm({ title: '提示', text: '确认删除该条信息吗？' }))) return false
      await request(pmzApi.pmzArticledelete, id, 'POST')
      return true
    },
  }
}
