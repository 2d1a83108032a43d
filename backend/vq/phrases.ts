/*
 * Keeps users' ready-made phrases for conversations, grouped by kind. Reading filters by the
 * caller's id, and editing and deleting go through `requireOwn` first.
 */
import type { PhraseKind } from 'contract/vq/chat'
import { area, Refusal, requireOwn } from '../shared/request/area'
import { table, type Row } from '../shared/store'

const { route } = area('vq')

interface Phrase extends Row {
  personId: string
  type: PhraseKind
  content: string
}
export const phrases = table<Phrase>('phrases', 'personId')

const MAX_LENGTH = 150
const kindOf = (type: unknown) => String(type) as PhraseKind

route('GET usefulExpressions/get', ({ me, data }) => phrases.find({ personId: me.id, type: kindOf(data.type) }))
route('POST usefulExpressions/saveUsefulExpressions', ({ me, data }) => {
  // The fallback keeps a missing field from being saved as the text 'undefined'. Trimming comes
  // first, so blanks alone are refused and don't count towards the limit.
  const content = String(data.content ?? '').trim()
  if (!content) throw new Refusal('请添加常用语')
  if (content.length > MAX_LENGTH) throw new Refusal(`常用语最多${MAX_LENGTH}字`)
  // An edit changes only the text; a `type` sent along is ignored.
  if (data.id) phrases.change(requireOwn(phrases, data.id, me).id, { content })
  else phrases.add({ personId: me.id, type: kindOf(data.type), content })
})
route('POST usefulExpressions/delUsefulExpressions', ({ me, data }) => {
  phrases.remove({ id: requireOwn(phrases, data.id, me).id })
})
