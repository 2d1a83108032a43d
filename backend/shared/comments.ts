import { Refusal, portion, type Data } from './area'
import type { Person } from './people'
import { table, type Row } from './store'

export interface Comment extends Row {
  /** Kind and id of what it was written under. */
  target: string
  /** The comment that it answers; empty for one of the first level. */
  parentId: string
  personId: string
  text: string
}
const all = table<Comment>('comments', 'target', 'parentId')

/** Comments and their replies under one kind of things. */
export function comments(kind: string) {
  const key = (targetId: unknown) => `${kind} ${targetId}`
  return {
    count: (targetId: string) => all.count({ target: key(targetId) }),
    /** Newest first. */
    list: (targetId: unknown, page: Data) =>
      all.find({ target: key(targetId), parentId: '' }, { newest: true, ...portion(page) }),
    /** Oldest first. */
    replies: (id: unknown) => all.find({ parentId: String(id) }),
    add(me: Person, targetId: unknown, text: unknown, parentId = '') {
      if (typeof text !== 'string' || !text.trim()) throw new Refusal('请输入内容')
      if (parentId && all.get(parentId)?.target !== key(targetId)) throw new Refusal('该评论已删除')
      return all.add({ target: key(targetId), parentId, personId: me.id, text: text.trim() })
    },
    /** By its writer, or by the `owner` of what it stands under. Its replies go with it. */
    remove(me: Person, id: unknown, owner?: string) {
      const comment = all.get(String(id))
      if (!comment?.target.startsWith(kind + ' ')) return
      if (comment.personId !== me.id && owner !== me.id) throw new Refusal('只能删除自己的评论')
      all.remove({ parentId: comment.id })
      all.remove({ id: comment.id })
    },
  }
}
