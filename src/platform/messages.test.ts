import { expect, test } from 'vitest'
import { openApp, pass, screenText, tap } from '../../test/app'
import { receivePush } from './push'
import { dropMessages } from './messages'

test('a message goes with what it tells of, and the one under it is no news', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  receivePush({ title: '新消息', text: '您好', payload: {} })
  await pass(10)
  receivePush({ title: '新订单', text: '附近有新的上门服务订单', payload: {}, about: '7' })
  await pass(500)
  expect(screenText()).toContain('附近有新的上门服务订单')
  dropMessages('7')
  await pass(1000)
  expect(screenText()).not.toMatch(/附近有新的上门服务订单|您好/)
  await tap('查看收到的消息')
  expect(screenText()).toContain('您好')
  expect(screenText()).not.toContain('附近有新的上门服务订单')
})
