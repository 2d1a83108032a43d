import { afterAll, beforeAll, expect, test } from 'vitest'
import { openTown } from './phone'

let town: Awaited<ReturnType<typeof openTown>>
beforeAll(async () => void (town = await openTown()))
afterAll(() => town.close())

test('the splash page leads a guest to the planets; a closed planet says so', async () => {
  const phone = await town.phone()
  await phone.goto(town.address)
  await phone.getByRole('button', { name: 'Kelvaro' }).click({ force: true, timeout: 8000 })
  await phone.getByText('敬请期待！').waitFor()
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
