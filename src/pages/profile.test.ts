/*
 * Checks the forms and settings that belong to a user: profiles, bank cards, the identity check,
 * switches and the wallet. Many tests log the same user in on a second phone, which changes the
 * record while the app has the form open, so that saving has to combine both versions. Others lose
 * or falsify responses and then expect a retry that neither repeats a stored record nor presents
 * unknown data as fact. The results are read from the screen, through another request or directly
 * from the backend's tables.
 */
import { readFileSync } from 'node:fs'
import { expect, test, vi } from 'vitest'
import { endSession } from '@/common/session'
import { currentPage, navigateTo, pageStack } from '@/platform/navigation'
import { requsetVj } from '@/utils/requset'
import {
  back,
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
import { answerUpload } from '../../test/files'
import { idOf, recordOf, rows, table } from '../../test/records'

test('a profile keeps its input while another page is open, and is saved once', async () => {
  await openApp('/pages/user/userInfo', { as: 2 })
  await type('用户名', '小苏')
  await tap('头像')
  await tap('系统默认头像')
  await flush(600)
  document.querySelectorAll<HTMLElement>('.faces button')[4].click()
  await flush()
  await tap('立即更改')
  await flush(600)
  const calls = vi.spyOn(globalThis, 'fetch')
  // Keeps the element itself, so that the second click below hits the same button without waiting
  // for anything.
  const save = [...document.querySelectorAll<HTMLElement>('.van-button')].at(-1)!
  save.click()
  await flush(600)
  save.click()
  await flush(1500)
  // The second click came 600 ms after the first and must not send another update.
  expect(calls.mock.calls.filter(([url]) => String(url).includes('updateUserById'))).toHaveLength(1)
  calls.mockRestore()
  expect(currentPage().route).toBe('/pages/tabbar/home')
  const { data } = await requsetVj({ url: 'userInfo', method: 'GET' })
  // The city was never touched in the form and has to survive the save along with the new
  // nickname.
  expect(data).toMatchObject({ nickname: '小苏', citiesName: '苏州市' })
})

// Each row holds the page, the label of the typed field, the paths for reading and updating the
// record, and the change made on the other phone.
test.each([
  ['/pages/user/userInfo', '用户名', 'vj/userInfo', 'vj/updateUserById', { birthday: '1981-06-01' }],
  [
    '/pages-lnq/mine/editPersonalProfile/editPersonalProfile',
    '院校名称',
    'GET lnqapi/user/getMyInfo',
    'lnqapi/user/update',
    { job: '园艺师' },
  ],
])('changes from another phone are kept: %s', async (page, field, own, update, change) => {
  await openApp(page, { as: 2 })
  const phone = await otherUsers().logIn(2)
  const { data } = await phone.request(own)
  // The app has already loaded the old record at this point. If it saved all its fields instead of
  // the typed one, it would undo this change.
  await phone.request(update, { ...data, ...change })
  await type(field, '苏州')
  await tap('保存')
  await flush(1500)
  const now = (await phone.request(own)).data
  expect(now).toMatchObject(change)
  // The field has a different name in each profile, so the text is searched among all values.
  expect(Object.values(now)).toContain('苏州')
})

test('a draft of a profile only restores changed fields', async () => {
  const page = '/pages-lnq/mine/editPersonalProfile/editPersonalProfile'
  await openApp(page, { as: 2 })
  await type('请输入你的民族', '回族')
  // Leaves time for the draft to be stored before the app is opened again.
  await flush(1000)
  const phone = await otherUsers().logIn(2)
  const own = async () => (await phone.request('GET lnqapi/user/getMyInfo')).data
  // Both phones have now changed the nationality, which is a conflict. The job was changed only
  // here, so the user shouldn't be asked about it.
  await phone.request('lnqapi/user/update', { ...(await own()), nationality: '满族', job: '花艺师' })
  await openApp(page)
  expect(screenText()).toContain('已恢复上次填写内容')
  await tap('保存')
  expect(screenText()).toMatch(/刚才已有修改.*满族/s)
  await tap('换成我的')
  await flush(1500)
  // The user's choice decides the nationality, while the job comes from the other phone and not
  // from the older state in which the draft began.
  expect(await own()).toMatchObject({ nationality: '回族', job: '花艺师' })
})

test('a value that was deleted on another phone stays deleted', async () => {
  await openApp('/pages/tabbar/home', { as: 6 })
  const phone = await otherUsers().logIn(6)
  // Gives the record a remark before the form loads it, so the form still holds that text after it
  // is deleted below.
  await phone.request('pmz/user/update', { hobby: '跑步', remark: '周末带娃爬山' })
  await navigateTo('/pages-pmz/aboutPerson/editorialmaterial')
  await flush(600)
  await phone.request('pmz/user/update', { hobby: '跑步', remark: '' })
  await type('请输入您的兴趣爱好', '种花')
  await tap('完成')
  await flush(1500)
  // Sending the form's old remark along with the hobby would bring the deleted text back.
  expect((await phone.request('GET pmz/user/getUser')).data).toMatchObject({ hobby: '种花', remark: '' })
})

test('after moving on both phones, the user sees the other place as text and chooses one', async () => {
  await openApp('/pages/user/userInfo', { as: 6 })
  const phone = await otherUsers().logIn(6)
  const { data } = await phone.request('vj/userInfo')
  // Changes the place, which the user also edits, and the sex, which the user leaves alone. Only
  // the first needs a question.
  await phone.request('vj/updateUserById', { ...data, cityCode: '320106', sex: '2' })
  await tap('所在地')
  await tap('滨江区')
  await tap('确定')
  await tap('保存')
  // The other phone only sent the code 320106, so the dialog has to translate it into the names of
  // province, city and district.
  expect(document.querySelector('.van-dialog')!.textContent).toMatch(/已有修改所在地 江苏省-南京市-鼓楼区\s+要换/)
  // A spy without an implementation still calls the real fetch, so this only records the requests.
  const calls = vi.spyOn(globalThis, 'fetch')
  await tap('换成我的')
  await flush(1500)
  const sent = calls.mock.calls.find(([url]) => String(url).includes('updateUserById'))![1]!.body
  calls.mockRestore()
  const place = { provinceName: '浙江省', citiesName: '杭州市', cityName: '滨江区', citiesCode: '330100' }
  // The names and the city code have to come from the same choice, without parts of the other
  // place, while the other phone's sex is kept.
  expect(JSON.parse(String(sent))).toMatchObject({ ...place, sex: '2' })
})

test.each([
  ['/pages/user/userInfo', '用户名', '女士', '女'],
  ['/pages-vq/user/userInfo', 'Novaru用户名', '男', '男'],
])('a nickname that exceeds the limit is kept: %s', async (page, label, option, sex) => {
  const nickname = '湖边的六月雪'
  await openApp('/pages/tabbar/home', { as: 8 })
  // Writes the nickname of six characters into the table directly, so the form's own limit doesn't
  // apply to it.
  table('people').change(idOf(8, 'people'), { nickname } as object)
  await navigateTo(page)
  await flush(600)
  await type(label, nickname + '花')
  // The seventh character is refused, but the six that were already stored aren't cut.
  expect(valueOf(label)).toBe(nickname)
  await type('性别', option)
  await tap('保存')
  await flush(1500)
  // The first page offers "女士", yet "女" is what has to be stored.
  expect(recordOf(8, 'people')).toMatchObject({ nickname, sex })
})

test('leaving a changed record asks for confirmation', async () => {
  await openApp('/pages/user/userInfo', { as: 3 })
  // Nothing was entered yet, so the page closes without a question.
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/home')
  await navigateTo('/pages/user/userInfo')
  await flush(600)
  document.dispatchEvent(new Event('pointerdown'))
  await type('用户名', '阿苏')
  await back()
  await tap('继续填写')
  expect(currentPage().route).toBe('/pages/user/userInfo')
  await back()
  await tap('离开')
  expect(currentPage().route).toBe('/pages/tabbar/home')
})

test('the verified name stays visible if it arrives before the profile, and while that is saved', async () => {
  await openApp('/pages/tabbar/home', { as: 1 })
  const { fetch } = globalThis
  let load = () => {}
  // Holds back the profile until `load` is called. The resolver is stored outside the promise so
  // that the test can release it later.
  const loading = new Promise<void>((resolve) => (load = resolve))
  globalThis.fetch = async (...call) => {
    // Only the profile request waits. The verified name comes from elsewhere and can therefore
    // arrive first.
    if (String(call[0]).includes('vj/userInfo')) await loading
    return fetch(...call)
  }
  await navigateTo('/pages/user/userInfo')
  await flush(600)
  globalThis.fetch = fetch
  // The waiting request continues with the fetch it has captured, so it doesn't matter that the
  // global one was already put back.
  load()
  await flush()
  expect(valueOf('姓名')).toBe('林知远')
  await type('用户名', '晓林')
  await tap('保存')
  expect(screenText()).toContain('保存成功')
  expect(valueOf('姓名')).toBe('林知远')
})

test("a card number isn't part of the URL, and a wrong one shows an error", async () => {
  await openApp('/pages/seting/anquan/yinhangka/yhkindex', { as: 4 })
  await tap('添加')
  await flush(600)
  for (const [field, text] of Object.entries({ 持卡人姓名: '周大勇', 手机号码: '13800000004', 开户银行: '苏州银行' })) {
    await type(field, text)
  }
  // Has 14 digits and is refused, while the number entered next has 19 and is accepted.
  await type('持卡人本人银行卡号', '62220202000012')
  await tap('保存')
  expect(screenText()).toContain('请输入正确的卡号！')
  await type('持卡人本人银行卡号', '6222020200001234567')
  await tap('保存')
  await flush(2500)
  expect(screenText()).toContain('**** **** **** 4567')
  await tap('苏州银行**** **** **** 4567')
  await flush(600)
  // The page receives the full number in its query object, although the address only may not
  // contain it.
  expect(currentPage().query.form.cardNumber).toBe('6222020200001234567')
  expect(location.hash).not.toContain('6222')
  // After the logout, the browser's forward button must not bring back the card number.
  endSession()
  // Both stores can outlast the page, so they are searched for the first digits of the number.
  expect(JSON.stringify([history.state, { ...sessionStorage }])).not.toContain('6222')
})

test('a bank card with a lost response is stored once, also when it is entered again after a restart', async () => {
  const page = '/pages/seting/anquan/yinhangka/bangding'
  const fill = async (card: Record<string, string>) => {
    for (const [field, text] of Object.entries(card)) await type(field, text)
  }
  // The number is separate because it has to be typed again after the restart, while the draft
  // brings back the other fields.
  const [number, others] = [
    { 卡号: '6222020200007654321' },
    { 开户银行: '上海银行', 手机号码: '13800000005', 持卡人: '何秀兰' },
  ]
  await openApp(page, { as: 5 })
  await fill({ ...number, ...others })
  // The backend stores the card, but the app doesn't learn of it, so the user has reason to send
  // it again.
  await withLostResponses(() => tap('保存'))
  await openApp(page)
  await tap('继续编辑')
  expect(screenText()).toContain('已恢复上次填写内容')
  await fill(number)
  await tap('保存')
  await flush(2500)
  expect(screenText()).not.toContain('已提交成功')
  // Counts the rows in the backend's table: the second save has to be recognised as the same card.
  expect(rows('bank_cards').filter(({ cardNumber }) => cardNumber === number.卡号)).toHaveLength(1)
})

/**
 * Replaces the file picker: a click on an input immediately selects one file with the given
 * content. The caller gets the spy and has to restore it when real clicks are needed again.
 */
function chooseFiles(content: BlobPart = 'card') {
  Object.assign(URL, { createObjectURL: () => 'blob:card', revokeObjectURL() {} })
  return vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementation(function (this: HTMLInputElement) {
    Object.defineProperty(this, 'files', { value: [new File([content], 'card.jpg')] })
    this.dispatchEvent(new Event('change'))
  })
}
async function addPicture() {
  // Takes the first button for adding a picture, so a second call reaches the back once the front
  // is filled.
  document.querySelector<HTMLElement>('[aria-label^="添加"]')!.click()
  await flush(500)
  await tap('从相册中选择')
  // The question about the album doesn't appear each time, and tapping a missing button isn't
  // wanted.
  if (screenText().includes('应用想使用您的相册')) await tap('允许')
}

test("the identity check costs the backend's price, and only an approved check counts", async () => {
  await openApp('/pages/user/renzheng', { as: 16 })
  await tap('付费认证')
  expect(screenText()).toContain('请上传身份证正面')
  const choose = chooseFiles()
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send').mockImplementation(function (this: XMLHttpRequest) {
    answerUpload(this, '{"code":200,"data":"/card.jpg"}')
  })
  for (const _ of ['front', 'back']) await addPicture()
  choose.mockRestore()
  send.mockRestore()
  await type('请输入姓名', '王新')
  // Differs from the valid number below only in the check digit. The weighted sum of the first 17
  // digits is 197, and 197 modulo 11 is 10, which stands for the digit 2, so 4 is wrong.
  await type('请输入本人身份证号', '320508199001011234')
  await tap('付费认证')
  expect(screenText()).toContain('身份证号有误，请核对')
  await type('请输入本人身份证号', '320508199001011232')
  await tap('付费认证')
  await flush(600)
  expect(currentPage().query).toMatchObject({ payMoney: '9.90' })
  await tap('立即支付')
  await tap('确认支付')
  await flush(2500)
  expect(pageStack()).toHaveLength(1)
  const status = async () => (await requsetVj({ url: 'getRenzhengByPhone' })).data?.status
  // Payment alone doesn't approve the check. The status is still 0, and the page must show it as
  // pending without asking for money again.
  expect(await status()).toEqual(0)
  await navigateTo('/pages/user/renzheng')
  await flush(600)
  expect(screenText()).toContain('审核中')
  expect(screenText()).not.toContain('付费认证')
  // After these 20 seconds the simulated backend has approved the check, which changes the status
  // to 1.
  await flush(20_000)
  expect(await status()).toEqual(1)
})

test("verified users aren't asked to pay while the backend is busy", async () => {
  await openApp('/pages/seting/set', { as: 1 })
  // The page is opened while requests fail. It must not take a missing answer for "not verified"
  // and offer the paid check.
  await withServerErrors(async () => {
    await navigateTo('/pages/user/renzheng')
    await flush(600)
  })
  expect(screenText()).not.toContain('付费认证')
  await tap('重新加载')
  expect(screenText()).toContain('您已通过实名认证')
})

test('a picture with a network error is uploaded again before the form is saved', async () => {
  // Uses a real picture of a card, because the name field is later expected to be filled from it.
  const choose = chooseFiles(readFileSync('backend/vj/identity-card.test.jpg'))
  await openApp('/pages/user/renzheng', { as: 20 })
  const send = vi.spyOn(XMLHttpRequest.prototype, 'send')
  // Fails one upload only. Once the prepared answers are used up, the spy calls the real `send`.
  send.mockImplementationOnce(function (this: XMLHttpRequest) {
    this.onerror!(new ProgressEvent('error'))
  })
  await addPicture()
  expect(screenText()).toContain('重新上传')
  // A hotel's Wi-Fi returns its login page instead of the file server's response.
  send.mockImplementationOnce(function (this: XMLHttpRequest) {
    answerUpload(this, '<p>Welcome to our hotel</p>')
  })
  await tap('重新上传')
  expect(screenText()).toContain('重新上传')

  // Sending the form first repeats the failed upload, and only then complains about the missing
  // back.
  await tap('付费认证')
  expect(screenText()).not.toContain('重新上传')
  expect(screenText()).toContain('请上传身份证反面')
  expect(document.querySelector<HTMLInputElement>('[placeholder="请输入姓名"]')!.value).toBe('张明远')
  choose.mockRestore()
})

test('a refused switch goes back', async () => {
  await openApp('/pages/seting/yinsi', { as: 8 })
  const wechat = () => document.querySelectorAll('.van-switch')[1]
  expect(wechat().classList).toContain('van-switch--on')
  // Rejects just the next request, the one that saves the switch, so the switch has to return to
  // its old position.
  const call = vi.spyOn(globalThis, 'fetch').mockRejectedValueOnce(new TypeError('offline'))
  ;(wechat() as HTMLElement).click()
  await flush(600)
  call.mockRestore()
  expect(wechat().classList).toContain('van-switch--on')
  expect(screenText()).toContain('网络异常，请重试')
  await back()
})

test("a wallet that couldn't be loaded shows no amounts and can be loaded again", async () => {
  await openApp('/pages/seting/set', { as: 1 })
  const call = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('offline'))
  await navigateTo('/pages/user/money')
  await flush(600)
  call.mockRestore()
  // An unknown balance must not look like a balance of zero, so no amount may appear at all.
  expect(screenText()).not.toContain('¥')
  await tap('重新加载')
  expect(screenText()).toContain('钱包余额¥432.00')
})
