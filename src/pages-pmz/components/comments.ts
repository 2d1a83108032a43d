/*
 * Supplies a comment list with its data and actions, for articles and for videos, through the same
 * CommentSource interface. Both sources turn backend comments into CommentRow objects and read the
 * extra fields back from those rows when the user replies. Article replies arrive with their page
 * and wait in a map, whereas video replies are requested per thread. Each source also remembers
 * what was saved through it, so that a later load labels it "刚刚". Saving checks the login first,
 * then the text, and only then sends the comment.
 */
import type { ArticleComment, ArticleReply } from 'contract/pmz/article-comments'
import type { VideoComment } from 'contract/pmz/video-comments'
import type { Video } from 'contract/pmz/videos'
import type { Id } from 'contract/values'
import { markReported, rowsOf } from '@/common/responses'
import { needLogin, userId } from '@/common/session'
import type { Comment, CommentSource } from '@/components/comment/comments'
import { confirm, toast } from '@/platform/dialogs'
import { requestTracker } from '@/platform/idempotency'
import { pmzApi } from '@/utils/api-pmz'
import { request } from '@/utils/request-pmz'
import { storeCommentCount } from './video-interactions'
import { viewers, type Viewer } from './viewers'

/**
 * The list hands these rows back typed as plain comments, so the save methods and the article's
 * like method cast them to reach the extra fields.
 */
interface CommentRow extends Comment {
  userId: Id
  /** In replies, the id of the thread's first comment. */
  parentId?: Id
}
/**
 * A time already set on the comment wins over createTime. The sources depend on this when they
 * pass in a copy with "刚刚".
 */
const commentRow = (comment: ArticleReply | ArticleComment | VideoComment, parentId?: Id): CommentRow => ({
  id: comment.id,
  userId: comment.userId,
  parentId,
  face: comment.userImg || '/pages-pmz/static/gerentx.png',
  name: comment.userName,
  text: comment.content,
  time: comment.time || timeSince(comment.createTime),
  replyTo: ('replyUserName' in comment && comment.replyUserName) || undefined,
  isMine: comment.userId === userId('pmz'),
})

const MINUTE = 60_000
/**
 * Sizes are in minutes, largest first, because the first one that fits is taken. A year counts as
 * 12 months of 30 days, so 359 days give "11个月前" and 360 give "1年前" rather than "12个月前".
 */
const units = [
  ['年前', 360 * 24 * 60],
  ['个月前', 30 * 24 * 60],
  ['天前', 24 * 60],
  ['小时前', 60],
  ['分钟前', 1],
] as const
/** Returns a label such as "3小时前". `createTime` is in China's time zone. */
function timeSince(createTime: string): string {
  // The minimum of one minute lets a comment from seconds ago, or one seen on a phone whose clock
  // is behind, still fit the last unit. For 150 minutes the unit is 60, and 150 / 60 rounds down
  // to "2小时前".
  const minutes = Math.max(1, (Date.now() - Date.parse(`${createTime.replace(' ', 'T')}+08:00`)) / MINUTE)
  const [unit, size] = units.find(([, size]) => minutes >= size) ?? units[4]
  return Math.floor(minutes / size) + unit
}

/** Throws if the text has forbidden words. Returns it with the author's data. */
async function approvedContent(content: string) {
  // Started without waiting, so that it runs alongside the profile request. Its result is unused:
  // a rejection alone matters, as it makes Promise.all reject before the caller can save anything.
  const check = request(pmzApi.pmzAutoResponseByWord, { state: 1, sensitiveWord: content }, 'POST')
  const [{ data: me }] = await Promise.all([request(pmzApi.GetUser, {}), check])
  return { content, userId: userId('pmz'), userName: me.name, userImg: me.headImage }
}
/** For guests, shows a message or the login page and throws. */
function requireLogin(prompt?: 'page' | 'toast') {
  if (!needLogin(prompt)) throw markReported({ message: '请先登录' })
}
const confirmRemoval = () => confirm({ title: '提示', text: '确认删除该条信息吗？' })

const PAGE_SIZE = 10
export function articleComments(articleId: Id, onTotal: (total: number) => void): CommentSource {
  // Holds texts rather than ids, because save reads no id from the response. The set lives as long
  // as this source, so a new source shows normal times again.
  const newTexts = new Set<string>()
  const threads = new Map<string, CommentRow[]>()
  const rowOf = (comment: ArticleReply | ArticleComment, parentId?: Id): CommentRow => {
    const isNew = String(comment.userId) === userId('pmz') && newTexts.has(comment.content)
    return commentRow(isNew ? { ...comment, time: '刚刚' } : comment, parentId)
  }
  return {
    pageSize: PAGE_SIZE,
    async load(pageNo) {
      const query = { pageNo, pageSize: PAGE_SIZE, articleId, parentId: 0 } as const
      const { rows, total } = rowsOf(await request(pmzApi.pmzArticleComment, query, 'POST'))
      onTotal(total ?? rows.length)
      return rows.map((comment) => {
        const thread = (comment.children ?? []).map((reply) => rowOf(reply, comment.id))
        // This map is all that loadReplies reads, so a comment that load hasn't returned yet gets
        // an empty list. Loading a page again replaces its threads.
        threads.set(comment.id, thread)
        // A missing isLike becomes NaN and so counts as not liked.
        const likes = { likes: comment.commentLikeCount ?? 0, isLiked: Number(comment.isLike) === 1 }
        return { ...rowOf(comment), ...likes, replyCount: thread.length }
      })
    },
    loadReplies: async ({ id }) => threads.get(id) ?? [],
    async save(text, repliedTo) {
      requireLogin()
      const track = requestTracker()
      const { id, parentId, userId: replyUserId, name: replyUserName } = (repliedTo ?? {}) as Partial<CommentRow>
      // Threads are one level deep. A reply to first comment 5 gets parentId 5, and so does a
      // reply to its reply 9, whose row already carries parentId 5. Without a comment to reply to,
      // no thread fields are sent.
      const thread = id ? { parentId: parentId ?? id, replyUserId, replyUserName } : {}
      const comment = { articleId, ...(await approvedContent(text)), ...thread }
      await track(() => request(pmzApi.pmzArticleCommentsave, comment, 'POST'))
      newTexts.add(text)
      toast('评论成功')
    },
    async like(comment, on) {
      requireLogin()
      const like = { commentId: comment.id, type: 1, commentUserId: (comment as CommentRow).userId } as const
      await request(on ? pmzApi.pmzArticleCommentlike : pmzApi.pmzArticleCommentunLike, like, 'POST')
    },
    async remove({ id }) {
      // Returning false means that the user declined. A failed request rejects instead, so true is
      // returned only after the deletion.
      if (!(await confirmRemoval())) return false
      await request(pmzApi.pmzArticledelete, id, 'POST')
      toast('删除成功！')
      return true
    },
  }
}

export function videoComments(video: Video, viewer: Viewer): CommentSource {
  const { login } = viewers[viewer]
  const newIds = new Set<Id>()
  const rowOf = (comment: VideoComment, parentId?: Id): CommentRow => ({
    ...commentRow(newIds.has(comment.id) ? { ...comment, time: '刚刚' } : comment, parentId),
    likes: comment.likeCount ?? 0,
    isLiked: Number(comment.isLike) === 1,
  })
  return {
    async load() {
      const query = { parentId: 0, videoId: video.id } as const
      const { rows, total } = rowsOf(await request(pmzApi.pmzVideoCommentListTree, query, 'POST'))
      // The count goes onto the caller's own video object, and has to be there before that object
      // is passed to storeCommentCount.
      video.commentCount = total ?? rows.length
      storeCommentCount(video)
      return rows.map((comment) => ({ ...rowOf(comment), replyCount: Number(comment.childrenNum) || 0 }))
    },
    async loadReplies({ id }) {
      const query = { parentId: id, videoId: null }
      const { rows } = rowsOf(await request(pmzApi.pmzVideoCommentListTree, query, 'POST'))
      return rows.map((reply) => rowOf(reply, id))
    },
    async save(text, repliedTo) {
      requireLogin(login)
      const track = requestTracker()
      const { id, parentId, userId: replyUserId, name: replyUserName } = (repliedTo ?? {}) as Partial<CommentRow>
      // Replies to a thread's first comment have no recipient.
      const recipient = parentId ? { replyUserId, replyUserName } : { replyUserId: null, replyUserName: null }
      // For the "single" viewer the recipient fields are left out altogether, not sent as null.
      const thread = id ? { parentId: parentId ?? id, ...(viewer !== 'single' && recipient) } : {}
      const comment = { videoId: video.id, ...(await approvedContent(text)), ...thread }
      // Adding the id after the request has succeeded means that a failed save leaves nothing
      // marked as new.
      newIds.add((await track(() => request(pmzApi.pmzVideoCommentsave, comment, 'POST'))).data?.id)
      toast('评论成功！')
    },
    async like({ id }, on) {
      requireLogin(login)
      await (on
        ? request(pmzApi.pmzVideoCommentLikesave, { userId: userId('pmz'), videoCommentId: id }, 'POST')
        : request(pmzApi.pmzVideoCommentLikedelete, id, 'POST'))
      toast(on ? '点赞成功！' : '取消成功！')
    },
    async remove({ id }) {
      if (!(await confirmRemoval())) return false
      await request(pmzApi.pmzVideoCommentdelete, id, 'POST')
      toast('删除成功！')
      return true
    },
  }
}
