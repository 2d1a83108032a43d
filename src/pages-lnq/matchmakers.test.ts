/*
 * Plays the matchmaker pages through the running app: a test opens it as a numbered user, taps
 * controls by their visible text and compares the screen text. The application tests cover persons
 * and companies up to payment, the others the desk with its lists, clients and contacts. Requests
 * are failed or altered either by the wrappers around a callback or by a spy on fetch, which the
 * test has to restore itself. The calls of flush give requests and timers time to finish before
 * the screen is read.
 */
import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { currentPage, navigateTo, reLaunch } from '@/platform/navigation'
import { addPictures, withPicture } from '../../test/pictures'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withLostResponses,
  withOtherFormats,
  withoutNetwork,
  withServerErrors,
} from '../../test/app'

const [LIN, SU, CHEN, ZHOU, LIU, GUO] = [1, 2, 3, 4, 14, 19]
const APPLY = '/pages-lnq/mine/yuelaoApply/index'
const DESK = '/pages-lnq/yuelao/'
// Leaves the pages of the last test, so that the next one doesn't start on top of them.
afterEach(() => reLaunch('/pages/login/login'))

/**
 * Confirms the picker without moving it, so the entry that is preselected when it opens is taken.
 */
async function chooseFirst(row: string) {
  await tap(row)
  await tap('确定')
}

test('a user applies, pays later, and becomes a matchmaker after the approval', async () => {
  await openApp(APPLY, { as: ZHOU })
  await tap('立即申请')
  await tap('个人')
  await tap('下一步')
  expect(screenText()).toContain('请选择是否从事过月老行业')
  for (const row of ['是否从事过月老行业', '个人从业年限', '成功牵线人数', '完成结婚数量']) await chooseFirst(row)
  await tap('我已阅读并同意')
  await tap('下一步')
  expect(currentPage().route).toContain('personalInformation')
  const sides = ['identity-card', 'identity-card-back'].map((name) => readFileSync(`backend/vj/${name}.test.jpg`))
  await addPictures(...sides)
  await flush(500)
  // The selector compares only the start of the placeholder. The field has to stay editable
  // although it was filled from the picture, because a reading can be wrong.
  const name = document.querySelector<HTMLInputElement>('[placeholder^="由照片识别，没认出"]')!
  expect(name).toMatchObject({ value: '张明远', readOnly: false })
  await tap('下一步')
  expect(screenText()).toContain('¥399.00')

  // An unpaid application can be paid later.
  await reLaunch(APPLY)
  await flush(500)
  await tap('去支付')
  await tap('支付宝支付')
  // The first tap leads to the simulated payment, whose own button has the same label and needs
  // the second tap.
  await tap('确认支付')
  await tap('确认支付')
  await flush(3000)
  await reLaunch(APPLY)
  await flush(500)
  expect(screenText()).toContain('申请待审核')
  // The approval comes during this wait. The tap on refresh then has to fetch it, as the page was
  // opened while the application was still waiting.
  await flush(20_000)
  await tap('刷新状态')
  await tap('进入月老中心')
  expect(screenText()).toContain('发布新信息')
})

test('a corrected name stays when the identity card is read again', async () => {
  await openApp('/pages-lnq/mine/yuelaoApply/personalInformation', { as: GUO })
  const name = () => document.querySelector<HTMLInputElement>('[placeholder^="由照片识别，没认出"]')!
  // Keeps the real function before it is replaced. Calling globalThis.fetch inside the mock would
  // call the mock again without end.
  const { fetch } = globalThis
  const fetchSpy = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, options) =>
      String(url).endsWith('ocrIdcard') ? Promise.reject(new TypeError('lost')) : fetch(url, options),
    )
  await addPictures(readFileSync('backend/vj/identity-card.test.jpg'))
  await flush(500)
  expect(name().value).toBe('')
  await type('由照片识别，没认出时请填写', '张明远（曾用名）')
  // From here the card can be read again. Without this the typed name would stay merely because no
  // reading arrived, and the test would prove nothing.
  fetchSpy.mockRestore()
  await tap('下一步')
  expect(name().value).toBe('张明远（曾用名）')
})

// The id number decides: the same number with a new name corrects a name that was read but keeps a
// typed one, while another number means another person and replaces even the typed name.
test('a new picture of an identity card corrects a misread name, but not a typed one', async () => {
  // The mock reads this object at each request, so changing it below changes what the next picture
  // yields.
  const card = { name: '张明过', idCard: '11010119900307803X' }
  const { fetch } = globalThis
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const isReading = String(url).endsWith('ocrIdcard')
    return isReading ? Response.json({ code: 200, data: { ...card } }) : fetch(url, options)
  })
  await openApp('/pages-lnq/mine/yuelaoApply/personalInformation', { as: GUO })
  const name = () => document.querySelector<HTMLInputElement>('[placeholder^="由照片识别，没认出"]')!.value
  // The label is "添加" while there is no picture and "更换" afterwards, so the first call differs
  // from the later ones.
  const photograph = (label: string) =>
    withPicture(async () => {
      await tap(`${label}头像面`)
      await tap('从相册中选择')
      await flush(500)
    })
  await photograph('添加')
  expect(name()).toBe('张明过')
  card.name = '张明远'
  await photograph('更换')
  expect(name()).toBe('张明远')
  await type('由照片识别，没认出时请填写', '张明逺')
  await photograph('更换')
  expect(name()).toBe('张明逺')
  Object.assign(card, { name: '李思', idCard: '110101199003078136' })
  await photograph('更换')
  expect(name()).toBe('李思')
  fetchSpy.mockRestore()
})

/**
 * Needs an open app and a user without an application, and ends where the payment method is
 * chosen. navigateTo keeps the page below in the stack, which reLaunch would drop; the proof test
 * relies on returning to it.
 */
async function applyAsCompany() {
  await navigateTo(APPLY)
  await flush(500)
  await tap('立即申请')
  await tap('公司')
  for (const row of ['公司从业年限', '公司从业人数', '成功牵线人数', '完成结婚数量']) await chooseFirst(row)
  await tap('我已阅读并同意')
  await tap('下一步')
  await addPictures()
  await type('请输入名称', '苏州良缘婚姻介绍所')
  await tap('下一步')
}

test("an application that is corrected after its payment says that the changes weren't accepted", async () => {
  await openApp('/pages-lnq/mine/mine', { as: SU })
  await applyAsCompany()
  await tap('支付宝支付')
  await tap('确认支付')
  // The payment reaches the backend but its answer doesn't reach the app, so the form can still be
  // opened and sent again with another name.
  await withLostResponses(() => tap('确认支付'))
  await flush(20_000)
  await back()
  await type('请输入名称', '苏州佳缘婚姻介绍所')
  await tap('下一步')
  expect(screenText()).toContain('您已经是月老了')
  await tap('确定')
})

test('a company uploads a proof of its transfer, and returns to the start', async () => {
  await openApp('/pages-lnq/mine/mine', { as: CHEN })
  await applyAsCompany()
  await tap('扫码支付')
  await tap('确认支付')
  expect(screenText()).toContain('收款账户')
  await tap('已支付，下一步')
  await tap('提交')
  expect(screenText()).toContain('请先上传转账凭证')
  await addPictures()
  await tap('提交')
  // closeApplication waits 800 ms before it goes back past the pages of the application folder, so
  // a shorter wait would still find the old page.
  await flush(1000)
  expect(currentPage().route).toBe('/pages-lnq/mine/mine')
  await navigateTo(APPLY)
  await flush(500)
  expect(screenText()).toContain('申请待审核')
})

test("pages that couldn't be loaded show an error and never look empty", async () => {
  await openApp('/pages/login/login', { as: LIU })
  const pages = ['yuelao', 'userList/userList', 'myTeam/myTeam?type=true', 'addMessage/addMessage', 'message/message']
  // Seven pages, each with two kinds of failure, make 14 loads. The login above happens before any
  // failure starts.
  for (const page of [APPLY, ...pages.map((name) => DESK + name), DESK + 'publishingEditor/publishingEditor'])
    for (const failing of [withServerErrors, withoutNetwork])
      await failing(async () => {
        await reLaunch(page)
        await flush(1000)
        expect(screenText(), page).toContain('重新加载')
        // These texts claim that a list is empty or that the user is no matchmaker, which nobody
        // can know after a failed request.
        expect(screenText(), page).not.toMatch(/暂无|还没有|还不是|立即申请/)
      })
})

test('lists look the same with numeric ids, codes as strings, and missing fields', async () => {
  await openApp('/pages/login/login', { as: LIN })
  for (const page of [
    'yuelao',
    'userList/userList?isNewMessage=true',
    'myTeam/myTeam?type=true',
    'addMessage/addMessage',
  ]) {
    // Opens the page anew each time, so the second text comes from responses in the other format
    // and not from what is already on screen.
    const read = async () => {
      await reLaunch(DESK + page)
      await flush(1000)
      return screenText()
    }
    const usual = await read()
    await withOtherFormats(async () => expect(await read()).toBe(usual))
  }
})

test('a refused client keeps the input, and is stored once after the next tap', async () => {
  await openApp(DESK + 'userList/userList?isNewMessage=true', { as: LIU })
  await tap('发布新用户')
  expect(screenText()).toContain('社交标准')
  await tap('保存')
  expect(screenText()).toContain('请上传头像')
  const choosePortrait = async () => {
    await tap('上传头像')
    await tap('从相册中选择')
    // The question for permission doesn't appear each time, and a tap on a missing text would
    // fail.
    if (screenText().includes('允许')) await tap('允许')
  }
  await withPicture(choosePortrait, readFileSync('public/seed/portraits/08.jpg'))
  await type('请输入手机号', '13712345678')
  await chooseFirst('性别')
  await chooseFirst('出生日期')
  await type('请输入身高', '178')
  await tap('保存')
  expect(screenText()).toContain('请选择现居地')
  await chooseFirst('现居地')

  // A second login of the same user asks the backend directly, so the count doesn't depend on what
  // the page shows.
  const liu = await otherUsers().logIn(LIU)
  const total = async () =>
    (await liu.request('lnqapi/match/myUserPage', { currentPage: 1, pageSize: 10 })).data.total as number
  const before = await total()
  await withServerErrors(() => tap('保存'))
  // The total is read after the errors have ended. It must be unchanged, or the next tap would
  // store the client twice.
  expect([screenText(), await total()]).toEqual([expect.not.stringContaining('保存成功'), before])
  await tap('保存')
  expect(screenText()).toContain('保存成功')
  await flush(1500)
  // No name was entered, so the client is shown with the last four digits of 13712345678.
  expect(screenText()).toContain('用户5678')
  expect(await total()).toBe(before + 1)
})

test('contacts are paid once and show their numbers', async () => {
  await openApp(DESK + 'addMessage/addMessage', { as: LIU })
  await tap('支付')
  expect(screenText()).toContain('请选择性别')
  await tap('女')
  await chooseFirst('选择地区')
  await tap('1条9.9元')
  await tap('更改数量')
  // The plus button of Vant's stepper has no text to tap, so it is found by its class. One click
  // makes 2 contacts: 2 × 9.9 = 19.8.
  document.querySelector<HTMLElement>('.van-stepper__plus')!.click()
  await flush(600)
  await tap('确定')
  expect(screenText()).toContain('共2条，¥19.8')
  await tap('支付')
  await tap('确认支付')
  expect(screenText()).toContain('支付成功')
  await reLaunch(DESK + 'userList/userList')
  await flush(500)
  await tap('果果')
  // Requires all 11 digits, so a number masked with asterisks wouldn't match.
  expect(screenText()).toMatch(/手机号：139\d{8}/)
})
