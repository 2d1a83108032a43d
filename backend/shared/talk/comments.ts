import { Refusal, portion, type Data } from '../request/area'
import type { Person } from '../request/people'
import { between, table, takeName, type Row } from '../store'

export interface Comment extends Row {
  /** Kind and id of what it was written under. */
  target: string
  targetId: string
  /** The comment whose thread it belongs to; empty for one of the first level. */
  parentId: string
  /** In a thread: who is answered. */
  answered: string
  personId: string
  text: string
}
const all = table<Comment>('comments', 'target', 'parentId', 'personId')
all.staysForOthers()

/** Comments under one kind of things, and the threads that answer them. */
export function comments(kind: string) {
  takeName(`comments: ${kind}`)
  const key = (targetId: unknown) => `${kind} ${targetId}`
  const own = (personId: string) => ({ personId, target: between(key(''), key('~')) })
  return {
    get: (id: string) => all.get(id),
    count: (targetId: string) => all.count({ target: key(targetId) }),
    /** Newest first; one page, or all of them. */
    list: (targetId: unknown, page?: Data) =>
      all.find({ target: key(targetId), parentId: '' }, { newest: true, ...(page && portion(page)) }),
    /** Oldest first. */
    replies: (id: unknown) => all.find({ parentId: String(id) }).filter(({ target }) => target.startsWith(key(''))),
    countReplies: (id: string) => all.count({ parentId: id }),
    /** What a person has written, newest first. */
    by: (personId: string) => all.find(own(personId), { newest: true }),
    /** The same without the answers in threads, one page. */
    begunBy: (personId: string, page: Data) =>
      all.find({ ...own(personId), parentId: '' }, { newest: true, ...portion(page) }),
    countBegunBy: (personId: string) => all.count({ ...own(personId), parentId: '' }),
    /** `answerId` is a comment, or a reply in its thread. */
    add(me: Person, targetId: unknown, text: unknown, answerId = '', createdAt = Date.now()) {
      if (typeof text !== 'string' || !text.trim()) throw new Refusal('请输入内容')
      const target = key(targetId)
      const answer = answerId ? all.get(answerId) : undefined
      if (answerId && answer?.target !== target) throw new Refusal('该评论已删除')
      const parentId = answer ? answer.parentId || answer.id : ''
      const answered = answer?.personId ?? ''
      const whose = { target, targetId: String(targetId), parentId, answered, personId: me.id }
      return all.add({ ...whose, text: text.trim(), createdAt })
    },
    /** By its writer, or by the owner of what it stands under. Its thread goes with it. Gives what was removed. */
    remove(me: Person, id: unknown, ownerOf: (targetId: string) => string | undefined): Comment | undefined {
      const comment = all.get(String(id))
      if (!comment?.target.startsWith(key(''))) return
      if (comment.personId !== me.id && ownerOf(comment.targetId) !== me.id) throw new Refusal('只能删除自己的评论')
      all.remove({ parentId: comment.id })
      all.remove({ id: comment.id })
      return comment
    },
    /** With what they stood under. */
    clear: (targetId: string) => all.remove({ target: key(targetId) }),
  }
}
