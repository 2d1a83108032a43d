/*
 * Takes suggestions from users of the business mini-app and stores them with their pictures, after
 * checking that the message is neither empty nor too long.
 */
import { area, Refusal, Reply } from '../shared/request/area'
import { ownPapers } from '../shared/request/papers'
import { table, type Row } from '../shared/store'

interface Suggestion extends Row {
  personId: string
  /** Role of the sender: 1 advertiser, 3 boss. */
  type: string
  message: string
  pictures: string[]
}
const suggestions = table<Suggestion>('business_suggestions', 'personId')
const MAX_LENGTH = 500

area('frs').route('POST vaximessage', ({ me, data }) => {
  const message = String(data.message ?? '')
  if (!message) throw new Refusal('请输入问题描述')
  // Spreading counts code points, so an emoji such as 😀 counts as 1, whereas `length` would give
  // 2.
  if ([...message].length > MAX_LENGTH) throw new Refusal(`不能超过${MAX_LENGTH}字`)
  const pictures = ownPapers(data.img, me)
  suggestions.add({ personId: me.id, type: String(data.type), message, pictures })
  return new Reply('提交成功')
})
