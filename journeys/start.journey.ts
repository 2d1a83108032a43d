import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

test.concurrent.each([
  ['guest', undefined],
  ['member', 5],
])('from the splash page a %s reaches the planets, enters one and flies home to it', async (_, person) => {
  const phone = await town.phone(person)
  await phone.goto('about:blank')
  await phone.goto(town.address)
  if (person) await phone.getByRole('button', { name: '确认' }).click()
  const planet = (name: string) => phone.getByRole('button', { name, exact: true })
  await planet('Zuvira').waitFor()
  await phone.waitForTimeout(1200)
  // Planets never stand still, as a click without force would want.
  await planet('Zuvira').click({ force: true })
  await phone.getByText('敬请期待！').waitFor()
  await phone.getByText('敬请期待！').waitFor({ state: 'hidden' })

  await planet('Novaru').click({ force: true })
  const home = phone.locator('.way-home').first()
  await home.waitFor()
  await home.dispatchEvent('click')
  await phone.waitForURL('**/tabbar/home')
  await phone.waitForTimeout(2000)
  const box = (await planet('Novaru').boundingBox())!
  expect([box.x + box.width / 2, box.y + box.height / 2, box.width].map(Math.round)).toEqual([195, 422, 166])
})

test('a login holds after a restart of app and server; what was typed outlives a dead server', async () => {
  const phone = await town.phone()
  await phone.goto(town.address + '/#/pages/login/login')
  await phone.getByPlaceholder('手机号').fill('13800000002')
  await phone.getByPlaceholder('密码').fill('Novaru2026')
  await phone.getByText('我已阅读并同意').click()

  await town.stopServer()
  await phone.getByRole('button', { name: '登录', exact: true }).click()
  await phone.getByText('网络异常，请重试').waitFor()
  await town.startServer()
  expect(await phone.getByPlaceholder('手机号').inputValue()).toBe('13800000002')

  await phone.waitForTimeout(600)
  await phone.getByRole('button', { name: '登录', exact: true }).click()
  await phone.getByRole('button', { name: '确认' }).click()
  await phone.getByRole('button', { name: 'Lunetta' }).waitFor()

  await town.stopServer()
  await town.startServer()
  await phone.reload()
  const me = await phone.evaluate(async () => {
    const token = JSON.parse(localStorage.getItem('access_token')!)
    return (await (await fetch('/vaxi-api/vj/userInfo', { headers: { token } })).json()).data.nickname
  })
  expect(me).toBe('苏婉清')
})

test('an address typed while the app starts, or runs, opens its page; back leads to the one before', async () => {
  const phone = await town.phone()
  const visit = (path: string) => phone.goto(`${town.address}/#/pages/${path}`)
  await phone.goto(town.address, { waitUntil: 'commit' })
  await visit('login/login')
  await phone.getByText('去注册').waitFor()
  expect(await phone.locator('.splash').count()).toBe(0)

  await visit('login/zhuce')
  await phone.getByText('去登录').waitFor()
  await visit('nowhere')
  await phone.waitForURL('**/login/zhuce')
  await phone.goBack()
  await phone.getByText('去登录').waitFor({ state: 'detached' })
  expect(phone.url()).toContain('/pages/login/login')

  await visit('tabbar/my')
  await phone.getByText('去注册').waitFor({ state: 'detached' })
  await phone.reload()
  await phone.waitForURL('**/tabbar/my')
})

test('at the first start a link waits until the user has answered what the app asks', async () => {
  const phone = await town.phone()
  await phone.addInitScript(() => localStorage.removeItem('privacyAgreed'))
  await phone.goto(town.address + '/#/pages/login/login')
  await phone.getByText('同意并继续').click()
  await phone.getByText('去注册').waitFor()
  await phone.goBack()
  await phone.waitForURL('**/tabbar/home')
})
