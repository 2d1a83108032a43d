import { markTold } from '@/common/answers'
import type { Sender } from '@/platform/deeds'
import { confirm } from '@/platform/dialogs'

/** Asks whoever has corrected what was stored already whether the new content is to stand beside it. */
export const wantsAnother: Sender['wantsAnother'] = async () => {
  const answer = await confirm({
    title: '之前的内容已提交成功',
    text: '刚才修改的内容还没有提交。要另外再提交一份吗？',
    confirmText: '再提交一份',
    cancelText: '不用了',
  })
  // Who goes back in place of an answer is still writing.
  if (answer === undefined) throw markTold({ errMsg: 'request:fail' })
  return answer
}
