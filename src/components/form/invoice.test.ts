/*
 * Checks the invoice form and the list of invoices as single components, with their backend calls
 * passed in as functions. `leavePage` is mocked, so the tests can tell whether the form would have
 * closed.
 */
import { expect, test, vi } from 'vitest'
import { openComponent } from '../../../test/component'
import { screenText, tap, type } from '../../../test/app'
import invoiceForm, { type Invoice } from './invoice-form.vue'
import invoiceList from './invoice-list.vue'
import { leavePage } from './leave'

vi.mock('./leave')

test('a refused request for an invoice keeps its input', async () => {
  const sent: unknown[][] = []
  const submit = async ({ title, titleType }: Invoice) => {
    // `push` returns the new length, so the first request is recorded and then refused, while the
    // second gets through. The title typed before the refusal must arrive again with the new type
    // 0.
    if (sent.push([title, titleType]) === 1) throw { code: 500, msg: '税号有误' }
    return { code: 0 }
  }
  const titles = [
    { text: '个人', value: 0 },
    { text: '企业', value: 1 },
  ]
  await openComponent(invoiceForm, { titles, titleType: 1, submit, area: 'vq' })
  await type('请填写发票抬头', '清和家政')
  await tap('提交申请')
  expect(screenText()).toContain('税号有误')
  expect(leavePage).not.toHaveBeenCalled()
  await tap('个人')
  await tap('提交申请')
  expect(sent).toEqual([
    ['清和家政', 1],
    ['清和家政', 0],
  ])
  expect(leavePage).toHaveBeenCalledOnce()
})

test('the reason for a refused invoice is shown', async () => {
  const load = async () => ({ rows: [{ id: '1', title: '', time: '', state: 'refused', reason: '凭证不清晰' }] })
  await openComponent(invoiceList, { load })
  expect(screenText()).toMatch(/发票抬头：暂无\s*审核未通过/)
  await tap('查看')
  expect(screenText()).toContain('凭证不清晰')
})
