/*
 * Fills in a report form whose first request for reasons fails, and checks that the typed text
 * survives the reload and what finally reaches `submit`.
 */
import { expect, test, vi } from 'vitest'
import { openComponent } from '../../../test/component'
import { screenText, tap, type } from '../../../test/app'
import reportForm from './report-form.vue'
import type { FormRow } from './rows'

vi.mock('./leave')

test('missing reasons are loaded again, and the input stays', async () => {
  type Report = Record<'reasonId' | 'message', unknown>
  const rows: FormRow<Report>[] = [
    { field: 'reasonId', label: '举报原因', kind: 'chips', max: 9, need: '请至少选择一个举报原因' },
    { field: 'message', label: '问题描述', kind: 'area', hint: '请补充说明...', need: '请填写问题描述' },
  ]
  const loadReasons = vi.fn().mockRejectedValueOnce({}).mockResolvedValue(['虚假信息', '乱收费', '其他'])
  const sent: Report[] = []
  // `push` returns a length of at least 1, so `&& 0` makes the code 0.
  const submit = async (report: Report) => ({ code: sent.push({ ...report }) && 0 })
  await openComponent(reportForm, { rows, loadReasons, submit, area: 'frs' })
  await type('请补充说明...', '多收了材料费')
  await tap('重新加载')
  await tap('提交')
  expect(screenText()).toContain('请至少选择一个举报原因')
  await tap('其他')
  await tap('乱收费')
  await tap('提交')
  // Reasons are in the order of the taps, and the refused first submission left nothing here.
  expect(sent).toEqual([{ reasonId: ['其他', '乱收费'], message: '多收了材料费' }])
})
