import type { Phrase } from 'records/vq/chat'
import { area, mine, Refusal } from '../shared/request/area'
import { table, type Row } from '../shared/store'

const { on } = area('vq')

interface KeptPhrase extends Phrase, Row {
  id: string
  personId: string
}
export const phrases = table<KeptPhrase>('phrases', 'personId')

const MOST = 150

/** Short replies that members keep, one list for each kind of conversation. */
on('usefulExpressions/get', ({ me, data }) => phrases.find({ personId: me.id, type: String(data.type) }))
on('usefulExpressions/saveUsefulExpressions', ({ me, data }) => {
  const content = String(data.content ?? '').trim()
  if (!content) throw new Refusal('请添加常用语')
  if (content.length > MOST) throw new Refusal(`常用语最多${MOST}字`)
  if (data.id) phrases.change(mine(phrases, data.id, me).id, { content })
  else phrases.add({ personId: me.id, type: String(data.type), content })
})
on('usefulExpressions/delUsefulExpressions', ({ me, data }) => {
  phrases.remove({ id: mine(phrases, data.id, me).id })
})
