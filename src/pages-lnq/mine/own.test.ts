/*
 * Plays the user's own pages through the app: membership, relation, saved accounts, identity check
 * and album. Several tests change the backend behind the app's back, through its tables or a
 * second login, and then check that the open page copes with the difference. Others fail the
 * requests first and repeat the same taps afterwards, to show that a failure neither changes the
 * state nor blocks the next attempt.
 */
import { expect, test } from 'vitest'
import { currentPage, reLaunch } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { flush, openApp, otherUsers, screenText, tap, withoutNetwork, withServerErrors } from '../../../test/app'
import { idOf, recordOf, table } from '../../../test/records'
import { getAccountList } from '../components/saved-accounts'

test('a membership is bought with coins and money, also after a cancelled payment', async () => {
  await openApp('/pages-lnq/mine/mine', { as: 2 })
  expect(screenText()).toContain('您的黄金会员 还有4天到期')
  await tap('黄金会员')
  await tap('铂金会员')
  await tap('去支付')
  expect(screenText()).toContain('请先同意用户续费协议')
  await tap('充值即表示阅读并同意')
  await tap('去支付')
  expect(screenText()).toMatch(/¥399.00.*铂金会员（一年）/)

  // The user's 500 coins are worth 50 yuan.
  await tap('金币支付')
  // The price of 399 less 50 for the coins leaves 349 to pay with money.
  expect(screenText()).toMatch(/¥349.00.*剩余需支付¥349.00/)
  await tap('确认支付')
  await tap('模拟支付失败')
  // The same remainder is offered after the failed payment, so the attempt hasn't used up the
  // coins. They are gone only after the success, when the balance is 0.
  await tap('金币+微信组合支付剩余需支付¥349.00')
  await tap('确认支付')
  await tap('确认支付')
  await flush(3000)
  expect(screenText()).toContain('您已完成支付')
  await tap('知道了')
  expect(screenText()).toContain('铂金会员')
  expect(screenText()).toContain('余额 0')
})

test('without current prices, no old price is shown', async () => {
  const { fetch } = globalThis
  // The failure is only in the body: Response.json answers with HTTP status 200, so the app has to
  // check the code.
  globalThis.fetch = async (url, options) =>
    String(url).includes('vip/vipPrice') ? Response.json({ code: 500, message: '服务繁忙' }) : fetch(url, options)
  // finally puts the real fetch back even if opening the app fails; otherwise later tests would
  // get no prices either.
  await openApp('/pages-lnq/mine/member/member', { as: 2 }).finally(() => (globalThis.fetch = fetch))
  expect(screenText()).toContain('获取会员信息失败')
  expect(screenText()).not.toContain('¥')
})

test('a couple confirms its relation once, also on a lost connection, and can separate again', async () => {
  await openApp('/pages-lnq/mine/doubleHappiness/doubleHappiness', { as: 13 })
  await withoutNetwork(async () => {
    await tap('脱单')
    await tap('确定')
    expect(screenText()).not.toContain('已脱单')
  })
  await tap('脱单')
  await tap('确定')
  await flush(2000)
  expect(currentPage().route).toBe('/pages-lnq/mine/doubleHappiness/engagementContract/engagementContract')
  await openApp('/pages-lnq/mine/mine', { as: 13 })
  await tap('已脱单')
  await tap('单身中寻觅模式，推荐优质嘉宾，看有趣故事')
  expect(screenText()).toContain('正在寻觅')
})

test('a saved account stays in the list while its backend is busy, and disappears when its login has ended', async () => {
  const accounts = '/pages-lnq/mine/systemSetting/switchAccounts/switchAccounts'
  await openApp(accounts, { as: 13 })
  // Must be read before the next login replaces it. It is used below to end the first account's
  // session from outside.
  const token = storage.get('access_token')
  await openApp('/pages/login/login', { as: 2 })
  await reLaunch(accounts)
  await flush(1000)
  const rows = () => [...document.querySelectorAll<HTMLElement>('.van-swipe-cell .account')]
  // Finds the saved account that isn't in use, by its missing mark. Rows are queried anew at each
  // call because the list can be rendered again.
  const song = () => rows().find((row) => !row.querySelector('.current'))
  const open = async () => {
    song()!.click()
    await flush(500)
  }
  await withServerErrors(open)
  expect(screenText()).toContain('系统异常')
  expect(song()).toBeDefined()

  // Ends the login on the backend only, so the app learns of it when it tries to switch.
  await otherUsers().request('vj/logout', {}, token)
  await open()
  expect(screenText()).toContain('账号信息已过期，请重新登录')
  await tap('确定')
  expect(getAccountList()).toHaveLength(1)
})

test("after the payment, the identity check is shown as waiting and isn't offered again", async () => {
  const verificationOffer = /请先进行实名认证|去实名/
  const profile = `/pages-lnq/index/userDetail?userid=${(await otherUsers().logIn(20)).map.lnqUserId}`
  await openApp(profile, { as: 2 })
  await tap('打招呼')
  expect(screenText()).toMatch(verificationOffer)
  await tap('取消')
  const { id: personId } = recordOf(2, 'people') as { id: string }
  // Writes the state after a payment straight into the tables: an identity with status 0 and a
  // waiting review that refers to it. The profile is still open, so the next tap has to notice the
  // change without a reload.
  const { id } = table('identities').add({ personId, name: '苏晚晴', idCard: '320508199001011232', status: 0 } as never)
  table('reviews').add({ kind: 'identity', personId, about: '', state: 'waiting', record: { id } } as never)
  for (const open of [() => tap('打招呼'), () => openApp('/pages-lnq/event/exactMatch/quickMatch')]) {
    await open()
    expect(screenText()).toContain('您的实名认证审核中，请耐心等待')
    expect(screenText()).not.toMatch(verificationOffer)
  }
})

test('a photo that another phone has deleted leaves the album after the refusal', async () => {
  await openApp('/pages-lnq/mine/editPersonalProfile/editPersonalProfile', { as: 2 })
  const photos = () => document.querySelectorAll('.photos figure').length
  const before = photos()
  expect(before).toBeGreaterThan(0)
  // Deletes the row while the page still shows the photo, so the backend refuses the deletion that
  // follows.
  table('dating_photos').remove({ id: idOf(2, 'dating_photos') })
  document.querySelector<HTMLElement>('.photos figure button')!.click()
  await flush(500)
  await tap('确定')
  expect(photos()).toBe(before - 1)
})
