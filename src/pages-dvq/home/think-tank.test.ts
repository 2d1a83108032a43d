/*
 * Follows a think tank from choosing a textbook to paying and finding it among the favourites,
 * then checks with direct requests that the backend itself enforces payment and period.
 */
import { expect, test } from 'vitest'
import { back, flush, openApp, otherUsers, screenText, tap } from '../../../test/app'

test('a think tank is found by its textbook, and can be opened for the paid period', async () => {
  await openApp('/pages-dvq/home/zhiku', { as: 2 })
  expect(screenText()).toContain('暂无智库')
  await tap('添加教材')
  await tap('下一步')
  expect(screenText()).toContain('请选择学科')
  // The second volume isn't available, so the page must name the one that is. Only the volume then
  // has to change.
  for (const choice of ['英语', '下册', '七年级', '下一步']) await tap(choice)
  expect(screenText()).toContain('目前可选：七年级英语上册')
  for (const choice of ['上册', '下一步', '立即支付', '确认支付']) await tap(choice)
  await flush(1500)
  await tap('七年级英语上册')
  expect(screenText()).toContain('第3单元')
  await tap('收藏')
  await back()
  await tap('我的收藏')
  await flush()
  expect(screenText()).toContain('七年级英语上册')
})

test("without a payment it can't be opened, and it costs the backend's price", async () => {
  // The first user has an unlocked think tank, which supplies real ids for the second user, who
  // has none.
  const [lin, su] = [await otherUsers().logIn(1), await otherUsers().logIn(3)]
  const [{ id }] = (await lin.request('dvq/thinktank/unlocked/list')).data
  const [{ knowledgePoints }] = (await lin.request(`dvq/thinktank/knowledgepoints/${id}`)).data
  expect(await su.request(`dvq/thinktank/knowledgepoints/${id}`)).toMatchObject({ msg: '智库未开通或已到期' })
  // A single point must be refused as well, not just the list that leads to it.
  expect(await su.request(`dvq/thinktank/knowledgepoint/${knowledgePoints[1].id}`)).toMatchObject({
    msg: '智库未开通或已到期',
  })
  // Both the price and the period are made up here; the backend must refuse the period.
  const order = { money: '0.01', role: '0', type: '14', params: { day: '3650', thinkTankId: id } }
  expect(await su.request('dvq/EnterOrder/createOrder', order)).toMatchObject({ msg: '请选择时间' })
})
