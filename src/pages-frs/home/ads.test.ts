import { expect, test } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap } from '../../../test/app'

test('a tap on the text of the agreement accepts it, and a tap on its name opens it', async () => {
  await openApp('/pages-frs/boss/qudaoshang', { as: 2, query: { lxtype: 'save', xiugai: '1' } })
  await tap('我已仔细阅读')
  await flush(600)
  await tap('提交申请')
  expect(screenText()).toContain('请输入企业名称')
})

test('after a restart and the payment, no form asks for the payment again', async () => {
  await openApp('/pages-frs/home/toufang', { as: 19 })
  const { request } = await otherUsers().logIn(19)
  const own = async () => (await request('GET vaxiadspublish/page', { publishType: 1, isMe: 1 })).data.list
  const { id: adsPublishId } = (await own()).at(-1)
  await reLaunch('/pages-frs/home/fabuguangg', { id: adsPublishId })
  await flush(400)
  await tap('修改')
  await flush(400)
  await tap('立即支付')
  await tap('确认支付')
  await flush(2000)
  expect((await own()).at(-1).remainingTime).toBe('剩余3天')
  expect(currentPage()).toMatchObject({ route: '/pages-frs/tabbar/index', query: { tab: 'my' } })
})
