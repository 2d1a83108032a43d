import { markTold } from '@/common/answers'
import { formatDate } from '@/common/formats'
import { confirm } from '@/platform/dialogs'
import { say } from '@/platform/say'

/** Asks whoever has changed what was stored already whether the new one is to stand beside it. */
export async function askForAnother(question: { title: string; text: string; confirmText: string }): Promise<boolean> {
  const answer = await confirm({ ...question, cancelText: '不用了' })
  // Who goes back in place of an answer is still writing.
  if (answer === undefined) throw markTold({ errMsg: 'request:fail' })
  return answer
}
/** With a time the same was stored then. */
export const wantsAnother = (doneAt?: number) =>
  askForAnother({
    title: '之前的内容已提交成功',
    text: doneAt
      ? `${formatDate(doneAt)} ${say('已提交过同样的内容。要再提交一份吗？')}`
      : '刚才修改的内容还没有提交。要另外再提交一份吗？',
    confirmText: '再提交一份',
  })
