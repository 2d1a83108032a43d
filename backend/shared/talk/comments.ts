import { Refusal, pagination, type Data } from '../request/area'
import type { Person } from '../request/people'
import { between, table, reserveName, type Row } from '../store'

export interface Comment extends Row {
  /** Kind and id of the record that was commented on, separated by a space. */
  target: string
  targetId: string
  /** Id of the first comment of the thread. Empty for that comment itself. */
  parentId: string
  /** In a thread: id of the user to whom this comment replies. */
  answered: string
  personId: string
  text: string
}
const allComments = table<Comment>('comments', 'target', 'parentId', 'personId')
allComments.keepAfterDeletion()

/** Comments on one kind of record, with threads of replies. */
export function comments(kind: string) {
  reserveName(`comments: ${kind}`)
  const key = (targetId: unknown) => `${kind} ${targetId}`
  const own = (personId: string) => ({ personId, target: between(key(''), key('~')) })
  return {
    get: (id: string) => allComments.get(id),
    count: (targetId: string) => allComments.count({ target: key(targetId) }),
    /** First comments of the threads, newest first; one page, or all. */
    list: (targetId: unknown, page?: Data) =>
      allComments.find({ target: key(targetId), parentId: '' }, { newest: true, ...(page && pagination(page)) }),
    /** Oldest first. */
    replies: (id: unknown) =>
      allComments.find({ parentId: String(id) }).filter(({ target }) => target.startsWith(key(''))),
    countReplies: (id: string) => allComments.count({ parentId: id }),
    commentsBy: (personId: string) => allComments.find(own(personId), { newest: true }),
    threadsBy: (personId: string, page: Data) =>
      allComments.find({ ...own(personId), parentId: '' }, { newest: true, ...pagination(page) }),
    countThreadsBy: (personId: string) => allComments.count({ ...own(personId), parentId: '' }),
    /** `answerId` is the comment or reply that the new one answers. Empty for a new thread. */
    add(me: Person, targetId: unknown, text: unknown, answerId = '', createdAt = Date.now()) {
      if (typeof text !== 'string' || !text.trim()) throw new Refusal('请输入内容')
      const target = key(targetId)
      const answer = answerId ? allComments.get(answerId) : undefined
      if (answerId && answer?.target !== target) throw new Refusal('该评论已删除')
      const parentId = answer ? answer.parentId || answer.id : ''
      const answered = answer?.personId ?? ''
      const fields = { target, targetId: String(targetId), parentId, answered, personId: me.id }
      return allComments.add({ ...fields, text: text.trim(), createdAt })
    },
    /**
     * Deletes a comment, or the whole thread if it is the first one. Only its author and the owner of the record may do
     * so.
     */
    remove(me: Person, id: unknown, ownerOf: (targetId: string) => string | undefined): Comment | undefined {
      const comment = allComments.get(String(id))
      if (!comment?.target.startsWith(key(''))) return
      if (comment.personId !== me.id && ownerOf(comment.targetId) !== me.id) throw new Refusal('只能删除自己的评论')
      allComments.remove({ parentId: comment.id })
      allComments.remove({ id: comment.id })
      return comment
    },
    clear: (targetId: string) => allComments.remove({ target: key(targetId) }),
  }
}
