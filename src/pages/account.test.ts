/*
 * Exercises login, registration, passwords, switching accounts, youth mode and the deletion of an
 * account through the pages, with the saved accounts and the session checked beside the screen.
 * Many tests let a second login change the same user in the meantime, or make responses fail or
 * get lost, to see that the phone ends up in agreement with the backend. SMS codes are read from
 * the screen, where the test app displays them.
 */
import { expect, test, vi } from 'vitest'
import { savedAccounts } from '@/common/accounts'
import { isGuest } from '@/common/session'
import { currentPage, pageStack } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { fullContent } from '@/store/full-content'
import { requsetVj } from '@/utils/requset'
import {
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withLostResponses,
  withServerErrors,
} from '../../test/app'
import { recordOf, table } from '../../test/records'

/**
 * Gives an empty string if no code is displayed, so that a check of its length fails clearly.
 */
const sentCode = () => /验证码是(\d{4})/.exec(screenText())?.[1] ?? ''

/**
 * Expects an open login page on which the consent isn't ticked yet, since it taps the consent each
 * time.
 */
async function logIn(phone: string, password: string) {
  await type('手机号', phone)
  await type('密码', password)
  await tap('我已阅读并同意')
  await tap('登录')
  await flush(1000)
}
/**
 * The notice doesn't appear after every login, so it is confirmed only if it is there.
 */
const confirmNotice = async () => {
  if (screenText().includes('点一颗星球就能进去')) await tap('确认')
  await flush(500)
}

test('a wrong password shows the reason and keeps the input, and the right one opens the home tab', async () => {
  await openApp('/pages/login/login')
  await logIn('13800000005', 'wrong-one')
  expect(screenText()).toContain('手机号或密码错误')
  // Only the password is typed again: the phone number and the consent must still be there from
  // the failed attempt.
  await type('密码', 'Novaru2026')
  await tap('登录')
  await flush(1000)
  await confirmNotice()
  expect(currentPage().route).toBe('/pages/tabbar/home')
  expect(savedAccounts()[0]).toMatchObject({ phone: '13800000005', nickname: '何秀兰' })
  // The saved account must not contain the session's token in the form in which the session uses
  // it.
  expect(savedAccounts()[0].access_token).not.toContain(storage.get('access_token'))
})

test("the app doesn't ask for consent again after the user has agreed to both texts when logging in", async () => {
  await openApp('/pages/login/login')
  // Removed after the page has opened, so that only the login itself can record the consent again.
  storage.remove('privacyAgreed')
  await logIn('13800000005', 'Novaru2026')
  await confirmNotice()
  await openApp('/pages/fanye')
  expect(screenText()).not.toContain('个人信息保护提示')
})

test('a session that has ended keeps what was typed on the login page', async () => {
  await openApp('/pages/login/login', { as: 8 })
  await type('手机号', '13800000005')
  const { request } = await otherUsers().logIn(8)
  const [password, newPassword] = ['Novaru2026', 'Novaru2027']
  // Changing the password elsewhere ends this phone's session, which the phone notices only at its
  // next request.
  await request('vj/updateConfirmNewPassword', { password, newPassword, confirmNewPassword: newPassword })
  await requsetVj({ url: 'userInfo', method: 'GET' })
  expect(screenText()).toContain('登录状态已失效')
  await tap('确定')
  await flush(600)
  // The user is already on the login page, so the notice must not open a second one on top of it.
  expect(pageStack().filter(({ route }) => route === '/pages/login/login')).toHaveLength(1)
})

test('a password in a link is ignored', async () => {
  // If the page took its values from the link, the pay password would become 111111. The change at
  // the end succeeds only with 135790 as the old one, which proves that the typed password was
  // set.
  const proof = JSON.stringify({ codepass: '1111', password: '111111', confirmPassword: '111111' })
  await openApp(`/pages/seting/anquan/payPwd/Paypassword?proof=${encodeURIComponent(proof)}`, { as: 16 })
  await type('请输入新的密码', '135790')
  await type('请再次输入密码', '135790')
  await tap('确定')
  const change = { password: '135790', newPassword: '246801', confirmNewPassword: '246801' }
  expect(await requsetVj({ url: 'updateConfirmNewZhiFuPassword', data: change })).toMatchObject({ code: 200 })
})

test('a forgotten pay password can be replaced after an SMS code', async () => {
  await openApp('/pages/seting/anquan/anquan', { as: 3 })
  await tap('提现密码')
  await flush(600)
  await type('原密码', '000000')
  // Five digits are refused for their length first; the wrong old password is reported only once
  // the new one has six.
  await type('新密码', '13579')
  await tap('确定')
  expect(screenText()).toContain('请输入6位数组密码')
  await type('新密码', '135790')
  await type('再次输入新密码', '135790')
  await tap('确定')
  expect(screenText()).toContain('原密码错误')

  await tap('忘记旧密码')
  await flush(600)
  await tap('获取验证码')
  expect(sentCode()).toHaveLength(4)
  expect(screenText()).toContain('在60s后再次发送')
  // Picks a code that is certainly wrong: 1111, or 2222 if 1111 happens to be the real one.
  await type('请输入验证码', sentCode() === '1111' ? '2222' : '1111')
  expect(screenText()).toContain('验证码错误或已过期')
  // The right code leads on to the next page without a button.
  await type('请输入验证码', sentCode())
  await flush(600)
  await type('请输入新的密码', '135790')
  await type('请再次输入密码', '135790')
  await tap('确定')
  await flush(1500)
  // The pages for the old password, the code and the new password must all have left the stack.
  expect(pageStack().map(({ route }) => route)).toEqual(['/pages/tabbar/home', '/pages/seting/anquan/anquan'])
})

test('a password whose response was lost is reported as changed after another tap', async () => {
  await openApp('/pages/seting/anquan/anquan', { as: 4 })
  await tap('提现密码')
  await flush(600)
  await type('原密码', '202612')
  await type('新密码', '135790')
  await type('再次输入新密码', '135790')
  // The backend has changed the password, but the phone doesn't know. The second tap sends an old
  // password that is no longer valid, and must still end in success instead of "原密码错误".
  await withLostResponses(() => tap('确定'))
  await tap('确定')
  expect(screenText()).toContain('修改成功')
})

test("two accounts on a phone don't see each other's data", async () => {
  await openApp('/pages/login/login')
  await logIn('13800000006', 'Novaru2026')
  await confirmNotice()
  // Stands for data that belongs to the first account; after the second one has logged in, it must
  // read as empty.
  storage.set('contact_apply_records', { 7: {} })
  await openApp('/pages/seting/qiehuan/qiehuan')
  await tap('添加账号')
  await flush(600)
  await logIn('13800000007', 'Novaru2026')
  await confirmNotice()
  expect(storage.get('contact_apply_records')).toBe('')

  await openApp('/pages/seting/qiehuan/qiehuan')
  expect(screenText()).toMatch(/沈思齐13800000007当前登录/)
  // The user has changed their phone number on another phone, and the old number now belongs to another user.
  const { id } = recordOf(6, 'people') as { id: string }
  table('people').change(id, { phone: '13900000006' } as never)
  table('people').add({ phone: '13800000006', nickname: '号码新主人' } as never)
  // The list on this phone still shows the old number, which is how the row is found.
  const [switchButton] = [...document.querySelectorAll<HTMLElement>('.account')].filter(({ textContent }) =>
    textContent?.includes('13800000006'),
  )
  switchButton.querySelector<HTMLElement>('.van-button')!.click()
  await flush(600)
  expect(currentPage().route).toBe('/pages/tabbar/home')
  await openApp('/pages/seting/qiehuan/qiehuan')
  // Switching has to follow the person, not the number: the result is 吴海涛 with the new number, not
  // the user who now owns the old one.
  expect(screenText()).toMatch(/吴海涛13900000006当前登录/)
})

test('youth mode has its own password, which is needed to turn it off', async () => {
  await openApp('/pages/seting/qingshaonian', { as: 12 })
  await type('请输入6位数字密码', '246810')
  // Differs from the first entry only in the last digit.
  await type('请再次输入密码', '246811')
  expect(screenText()).toContain('两次输入的密码不一致')
  await type('请再次输入密码', '246810')
  await tap('开启青少年模式')
  expect(screenText()).toContain('已开启青少年模式')
  await type('请输入6位数字密码', '111111')
  await tap('关闭青少年模式')
  expect(screenText()).toContain('密码错误')
  await type('请输入6位数字密码', '246810')
  await tap('关闭青少年模式')
  expect(screenText()).toContain('未开启青少年模式')
  // Neither the wrong password nor turning the mode off may end the session.
  expect(isGuest()).toBe(false)
})

test('if youth mode was set up on another phone, no new password is needed', async () => {
  await openApp('/pages/seting/qingshaonian', { as: 11 })
  await type('请输入6位数字密码', '135790')
  await type('请再次输入密码', '135790')
  const { request } = await otherUsers().logIn(11)
  // The page was opened before this and still asks for a new password, so it doesn't know that
  // 246810 has been set in the meantime.
  await request('vj/teen?type=1', { password: '246810' })
  await request('vj/teen?type=3', { password: '246810' })
  await tap('开启青少年模式')
  expect(screenText()).toContain('已设置过密码')
  // Nothing is typed between the two taps: after learning that a password exists, the page turns
  // the mode on without one.
  await tap('开启青少年模式')
  expect(screenText()).toContain('已开启青少年模式')
})

test('an account is removed from the phone after the backend has deleted it', async () => {
  const { request } = await otherUsers().logIn(9)
  // Gives the user something to lose, 5 yuan in the wallet and below a paid membership, so that
  // the warning has amounts to list.
  await otherUsers().payOnPhone((await request('vqapp/member/zhiFuOrder', { money: '5', payType: 3 })).data)
  const { data: membership } = await request('lnqapi/vip/buyVip', { costId: '101', price: '199.00' })
  const bill = await request('lnqapi/order/pay', { orderId: membership.order.orderId, payType: 1 })
  await otherUsers().payOnPhone(bill.data.alipayString)
  await openApp('/pages/login/login')
  await logIn('13800000009', 'Novaru2026')
  await confirmNotice()
  await openApp('/pages/seting/anquan/anquan')
  // The warning has to name the coins and the membership even while this is off.
  fullContent.shown = false
  await flush()
  // Balances that can't be loaded must be named as unknown, not left out as if there were nothing
  // to lose.
  await withServerErrors(() => tap('注销账号'))
  expect(screenText()).toMatch(/暂时查不到：\nNovaru钱包余额、.*Pimzel金币.*是否注销当前账号/s)
  await tap('否')
  await tap('注销账号')
  expect(screenText()).toMatch(/Novaru钱包余额 5.00元\nPimzel金币 1200\nLunetta会员 [\d-]{10}到期\n注销后无法找回/)
  // Only the next request fails, which is the deletion itself. The user must stay logged in,
  // because the account still exists.
  const call = vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('offline'))
  await tap('是')
  call.mockRestore()
  expect(screenText()).toContain('网络异常，请重试')
  expect(isGuest()).toBe(false)

  await tap('注销账号')
  await tap('是')
  await flush(600)
  expect(isGuest()).toBe(true)
  // The entry disappears only now, after the backend has confirmed the deletion.
  expect(savedAccounts().map(({ phone }) => phone)).not.toContain('13800000009')
  await openApp('/pages/login/login')
  await logIn('13800000009', 'Novaru2026')
  expect(screenText()).toContain('手机号或密码错误')
})

test('after an invitation and the registration, the login asks for a code for this number, even if the first response was lost', async () => {
  await openApp('/pages/login/zhuce?fromcode=abc')
  await type('请输入您的手机号', '13912340001')
  await tap('获取验证码')
  await type('验证码', sentCode())
  // The account is created, but the page doesn't hear of it and stays open. The second tap meets a
  // number that is already registered and must lead to the login all the same.
  await withLostResponses(() => tap('注册'))
  expect(currentPage().route).toBe('/pages/login/zhuce')
  await tap('注册')
  await flush(1500)
  expect(currentPage()).toMatchObject({ route: '/pages/login/login', query: {} })
  // The number is carried over without appearing in the page's query, while the code stays empty
  // because the one for registering doesn't serve for logging in.
  expect([valueOf('手机号'), valueOf('验证码')]).toEqual(['13912340001', ''])
  await openApp('/pages/login/zhuce?fromcode=abc')
  await tap('去登录')
  expect(currentPage().route).toBe('/pages/login/login')
})

test('a number that is registered again after the deletion of its account is saved once', async () => {
  await openApp('/pages/login/login')
  await logIn('13800000009', 'Novaru2026')
  const { request } = await otherUsers().logIn(9)
  // Deletes the account from another login, so this phone still keeps its saved entry for the
  // number.
  await request('vj/logout', { cancel: 1 })

  await openApp('/pages/login/zhuce')
  await type('请输入您的手机号', '13800000009')
  await tap('获取验证码')
  // Two codes can be on the screen here, and sentCode() would take the first, so each is picked by
  // the purpose written after it.
  await type('验证码', /(\d{4})，用于注册/.exec(screenText())![1])
  await tap('注册')
  await openApp('/pages/login/login')
  await tap('获取验证码')
  await type('验证码', /(\d{4})，用于登录/.exec(screenText())![1])
  await tap('我已阅读并同意')
  await tap('登录')
  await flush(1500)
  const saved = savedAccounts().filter(({ phone }) => phone === '13800000009')
  // One entry with the new nickname: the new account has replaced the old one instead of joining
  // it.
  expect(saved).toMatchObject([{ nickname: '用户09' }])
})
