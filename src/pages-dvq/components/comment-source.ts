/*
 * Connects the shared comment component to the comments on one knowledge entry. Backend rows are
 * turned into the component's shape, with the author's id and, for replies, the thread's id added.
 * The component hands these objects back when it loads replies or saves, and the extra fields then
 * decide where a reply belongs.
 */
import type { KnowledgeComment, KnowledgeReply } from 'contract/dvq/comments'
import { rowsOf } from '@/common/responses'
import { dateymd } from '@/common/formats'
import { userId } from '@/common/session'
import type { Comment, CommentSource } from '@/components/comment/comments'
import { confirm } from '@/platform/dialogs'
import { requsetFrs } from '@/utils/requset'

interface ThreadComment extends Comment {
  userId: string
  /** For replies: the id of the first comment in the thread. */
  parentId?: string
}

/** Returns "03-07", or "2025-03-07" for another year. */
function formatDate(time?: string | null) {
  // A missing time gives an empty text instead of an invalid date.
  if (!time) return ''
  const day = dateymd(time)
  return day.startsWith(String(new Date().getFullYear())) ? day.slice(5) : day
}

export function knowledgeComments(knowledgeId: string): CommentSource {
  // The time of the last change takes precedence over the time of creation.
  const toComment = ({ createTime, updateTime, ...comment }: KnowledgeComment & KnowledgeReply): ThreadComment => ({
    id: comment.id,
    userId: comment.userId,
    face: comment.userAvatar,
    name: comment.userNickname,
    text: comment.content,
    time: formatDate(updateTime ?? createTime),
    isMine: comment.userId === userId('dvq'),
  })
  return {
    async load() {
      const { rows } = rowsOf(await requsetFrs({ url: `dvq/knowledge/comments/${knowledgeId}`, method: 'GET' }))
      // The number of replies may be missing or a string: "3" becomes 3, and null becomes 0.
      return rows.map((comment) => ({
        ...toComment(comment),
        replyCount: Number(comment.commentNum) || 0,
      }))
    },
    async loadReplies(parent) {
      const { rows } = rowsOf(await requsetFrs({ url: `dvq/knowledge/comment/${parent.id}`, method: 'GET' }))
      return rows.map((reply): ThreadComment => {
        const isToParent = reply.userId === (parent as ThreadComment).userId
        const to = isToParent ? undefined : (reply.replyToUserNickname ?? undefined)
        return { ...toComment(reply), parentId: parent.id, replyTo: to }
      })
    },
    save(content, repliedTo) {
      const { id, parentId, userId: replyToUserId } = (repliedTo ?? {}) as Partial<ThreadComment>
      // A reply to first comment 41 sends parentId 41 and rootId null. A reply to 52 inside that
      // thread sends parentId 41 and rootId 52. A new comment sends null for all three.
      const thread =
        id && replyToUserId
          ? { parentId: parentId ?? id, rootId: parentId ? id : null, replyToUserId }
          : { parentId: null, rootId: null, replyToUserId: null }
      return requsetFrs({ url: 'dvq/knowledge/comments', data: { knowledgeId, content, description: 1, ...thread } })
    },
    async remove({ id }) {
      // Returns false only when the user declines; a rejected request is passed on as an error.
      if (!(await confirm({ text: '确认删除这条评论吗？' }))) return false
      await requsetFrs({ url: `dvq/knowledge/comments/${id}`, method: 'DELETE' })
      return true
    },
  }
}
