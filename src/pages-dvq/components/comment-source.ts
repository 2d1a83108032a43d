import type { KnowledgeComment } from 'records/dvq/knowledge'
import { dataOf } from '@/common/answers'
import { dateymd } from '@/common/formats'
import { userId } from '@/common/session'
import type { Comment, CommentSource } from '@/components/comment/comments'
import { confirm } from '@/platform/dialogs'
import { requsetFrs } from '@/utils/requset'

interface Remark extends Comment {
  userId: string
  /** In a thread: the comment that it belongs to. */
  parentId?: string
}

/** "03-07", with its year when that is over. */
function formatDate(time: string) {
  const day = dateymd(time)
  return day.startsWith(String(new Date().getFullYear())) ? day.slice(5) : day
}

/** What is said under an article or a video. */
export function knowledgeComments(knowledgeId: string): CommentSource {
  const ask = async (path: string) =>
    dataOf(await requsetFrs<KnowledgeComment[]>({ url: 'dvq/knowledge/' + path, method: 'GET' }))
  const remarkOf = (comment: KnowledgeComment): Remark => ({
    id: comment.id,
    userId: comment.userId,
    face: comment.userAvatar,
    name: comment.userNickname,
    text: comment.content,
    time: formatDate(comment.updateTime),
    mayDelete: String(comment.userId) === String(userId('dvq')),
  })
  return {
    async list() {
      const comments = await ask(`comments/${knowledgeId}`)
      return comments.map((comment) => ({ ...remarkOf(comment), answers: Number(comment.commentNum) || 0 }))
    },
    async replies(first) {
      const replies = await ask(`comment/${first.id}`)
      return replies.map((reply): Remark => {
        const isByFirst = String(reply.userId) === String((first as Remark).userId)
        const to = isByFirst ? undefined : reply.replyToUserNickname
        return { ...remarkOf(reply), time: formatDate(reply.createTime), parentId: first.id, to }
      })
    },
    save(content, answered) {
      const { id = null, parentId, userId: replyToUserId = null } = (answered ?? {}) as Partial<Remark>
      const thread = { parentId: parentId ?? id, rootId: parentId ? id : null, replyToUserId }
      return requsetFrs<unknown>({
        url: 'dvq/knowledge/comments',
        data: { knowledgeId, content, description: 1, ...thread },
      })
    },
    async remove({ id }) {
      if (!(await confirm({ text: '确认删除这条评论吗？' }))) return false
      await requsetFrs({ url: `dvq/knowledge/comments/${id}`, method: 'DELETE' })
      return true
    },
  }
}
