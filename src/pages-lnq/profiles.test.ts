/*
 * Exercises loading, editing and viewing of dating profiles, with failing requests and with
 * changes from a second phone. That phone is played by another login of the same user, whose
 * direct requests change or read what the backend stores. Replacing fetch for a while makes chosen
 * requests fail or hang. Saved data carries over between tests: the criteria that one test saves
 * are expected by the next, so their order matters.
 */
import { readFileSync } from 'node:fs'
import { afterEach, expect, test, vi } from 'vitest'
import { currentPage, navigateTo, reLaunch } from '@/platform/navigation'
import { single } from '../../backend/seed/singles'
import { userIdIn } from '../../backend/shared/request/people'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  valueOf,
  withOtherFormats,
  withoutNetwork,
  withServerErrors,
} from '../../test/app'

const [XU, SONG, NEWCOMER, GUO] = [10, 13, 16, 19]
const profile = () => `/pages-lnq/index/userDetail?userid=${userIdIn('lnq', single('晚晴').id)}`
const EDITOR = '/pages-lnq/mine/editPersonalProfile/editPersonalProfile'
// Leaves the pages of a test, so that they aren't still open when the next one starts.
afterEach(() => reLaunch('/pages/login/login'))

test("pages that couldn't be loaded show an error and never look empty", async () => {
  await openApp('/pages/login/login', { as: SONG })
  // Five pages and two kinds of failure give ten runs; the checks get the page as their message,
  // so that a failure names it.
  for (const page of [
    '/pages-lnq/tabbar/index',
    profile(),
    EDITOR,
    '/pages-lnq/mine/HeadImage/HeadImage',
    '/pages-lnq/mine/mine',
  ])
    for (const failing of [withServerErrors, withoutNetwork])
      await failing(async () => {
        await reLaunch(page)
        await flush(1000)
        expect(screenText(), page).toContain('重新加载')
        expect(screenText(), page).not.toMatch(/暂无|不存在/)
      })
})

test('profiles look the same with numeric ids, other numbers as strings, and missing fields', async () => {
  await openApp('/pages/login/login', { as: SONG })
  for (const page of [profile(), EDITOR]) {
    const read = async () => {
      await reLaunch(page)
      await flush(1000)
      return screenText()
    }
    const usual = await read()
    await withOtherFormats(async () => expect(await read()).toBe(usual))
    await reLaunch('/pages/login/login')
  }
})

test('a refused profile keeps the input, and the next tap saves all of it', async () => {
  await openApp(EDITOR, { as: SONG })
  await flush(500)
  await type('职业名称', '校长')
  await type('请输入微信号', 'song_new')
  // The failed save must leave both inputs marked as unsaved, or the next tap would miss one.
  await withServerErrors(() => tap('保存'))
  expect(screenText()).not.toContain('保存成功')
  await tap('保存')
  expect(screenText()).toContain('保存成功')
  // A fresh login reads what was stored, not what the form shows.
  const { data } = await (await otherUsers().logIn(SONG)).request('lnqapi/user/getMyInfo')
  expect(data).toMatchObject({ job: '校长', wechatId: 'song_new' })
})

test('partner criteria are merged with those from another phone, and the question names them', async () => {
  await openApp(EDITOR, { as: SONG })
  await flush(500)
  const { request } = await otherUsers().logIn(SONG)
  const { userId } = (await request('lnqapi/user/getMyInfo')).data
  const stored = async () => (await request(`GET lnqapi/user/getRequireById/${userId}`)).data
  const criteria = await stored()
  // The form is already open, so it doesn't know this change. Saving the car must not write the
  // old otherInfo back.
  await request('lnqapi/user/addOrUpdateRequire', { ...criteria, otherInfo: '爱看书' })
  await type('是否有车', '是')
  await tap('保存')
  expect(screenText()).toContain('保存成功')
  expect(await stored()).toMatchObject({ otherInfo: '爱看书', haveCar: '1' })

  await openApp(EDITOR)
  await flush(500)
  // Now both sides change the same field: the form has loaded 爱看书, the other phone stores 爱旅行, and
  // the user types 爱做饭. One of them has to give way, so the app asks.
  await request('lnqapi/user/addOrUpdateRequire', { ...criteria, otherInfo: '爱旅行' })
  await type('其他', '爱做饭')
  await tap('保存')
  expect(document.querySelector('.van-dialog')!.textContent).toMatch(/已有修改其他 爱旅行\s+要换/)
  await tap('换成我的')
})

test("partner criteria that are loaded later aren't changes of the user", async () => {
  const { fetch } = globalThis
  await openApp('/pages/login/login', { as: SONG })
  // Just the request for the criteria fails; the others go through.
  globalThis.fetch = (url, options) =>
    String(url).includes('getRequireById') ? Promise.reject(new TypeError('offline')) : fetch(url, options)
  const offline = globalThis.fetch
  await openApp(EDITOR)
  await flush(500)
  globalThis.fetch = fetch
  await tap('重新加载')
  await flush(500)
  expect(valueOf('其他')).toBe('爱做饭')
  // If the loaded criteria counted as input, leaving would not lead straight back to the home
  // page.
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/home')

  // The loading sign would block a question about other fields.
  globalThis.fetch = offline
  await openApp(EDITOR)
  await flush(500)
  globalThis.fetch = fetch
  await type('兴趣爱好', '下棋')
  const { request } = await otherUsers().logIn(SONG)
  const { userId } = (await request('lnqapi/user/getMyInfo')).data
  // The other phone changes the same field while the form holds unsaved input. Loading the
  // criteria again must not raise the question; saving must.
  await request('lnqapi/user/update', { userId, interest: '登山' })
  await tap('重新加载')
  expect(screenText()).not.toContain('已有修改')
  expect(valueOf('其他')).toBe('爱做饭')
  await tap('保存')
  expect(screenText()).toContain('已有修改')
  await tap('换成我的')
})

test('a new user whose profile loads only after they have begun completes five steps', async () => {
  // The next click on an input gets the given picture without a file dialog. It works once, so it
  // has to be set up before each photo.
  const choose = (file: string) =>
    vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (this: HTMLInputElement) {
      Object.defineProperty(this, 'files', { value: [new File([readFileSync(`public/seed/${file}`)], 'me.jpg')] })
      this.dispatchEvent(new Event('change'))
    })
  Object.assign(URL, { createObjectURL: () => 'blob:me', revokeObjectURL() {} })
  await openApp('/pages/login/login', { as: NEWCOMER })
  // The connection breaks after the user has started to fill in the form.
  const { fetch } = globalThis
  let fail = () => {}
  // The request hangs until fail is called, which leaves time to choose the gender before the
  // error.
  globalThis.fetch = () => new Promise((_, reject) => (fail = () => reject(new TypeError('offline'))))
  await navigateTo('/pages-lnq/mine/editPersonalProfile/basicInfoSetup')
  await flush(400)
  await tap('女')
  globalThis.fetch = fetch
  fail()
  await flush(5000)
  await tap('重新加载')
  await tap('下一步')
  await type('请输入身高', '300')
  // 300 is outside 80 to 250, so the form stays at this step until 165 is entered.
  await tap('下一步')
  expect(screenText()).toContain('身高范围80~250cm')
  await type('请输入身高', '165')
  await tap('下一步')
  await tap('下一步')
  expect(screenText()).toContain('请选择现居地')
  document.querySelector<HTMLElement>('.setup .van-field')!.click()
  await flush(500)
  // Confirming the picker without a choice takes its preset place, which is stored as 北京市.
  await tap('确定')
  await tap('下一步')
  for (const [file, verdict] of [
    ['city-01.jpg', '照片未通过审核'],
    ['singles/05.jpg', '照片已通过审核'],
  ]) {
    choose(file)
    await tap('知道了，去选照片')
    if (screenText().includes('应用想使用您的相册')) await tap('允许')
    await vi.waitFor(() => expect(screenText()).toContain(verdict))
  }
  await tap('完成')
  await flush(1000)
  expect(currentPage().route).toBe('/pages-lnq/tabbar/index')
  const { data } = await (await otherUsers().logIn(NEWCOMER)).request('lnqapi/user/getMyInfo')
  // The gender 2 is the choice made before the profile had loaded.
  expect(data).toMatchObject({ infoInit: 1, gender: 2, height: 165, regName: '北京市' })

  await openApp(profile())
  await tap('打招呼')
  expect(screenText()).toContain('请先进行实名认证')
})

test('an exchange of photos can be requested once, after completing the profile', async () => {
  await openApp(profile(), { as: XU })
  expect(screenText()).toContain('交换照片后可查看')
  await tap('交换照片后可查看')
  await tap('确定')
  // The first request is open now, so the same tap must not lead to a second one.
  await tap('交换照片后可查看')
  expect(screenText()).toContain('已申请，请勿重复')

  await openApp(profile(), { as: GUO })
  await tap('打招呼')
  expect(screenText()).toContain('请先去完善个人资料吧')
  await tap('去完善')
  expect(currentPage().route).toBe(EDITOR)
})

test('photos become visible in the open profile when their owner agrees', async () => {
  const xu = await otherUsers().logIn(XU)
  await openApp(`/pages-lnq/index/userDetail?userid=${xu.map.lnqUserId}`, { as: SONG })
  const photo = () => document.querySelector<HTMLImageElement>('.album img')!.src
  // Before the exchange the picture is embedded as a data URL; afterwards it has another address.
  expect(photo()).toMatch(/^data:/)
  await tap('交换照片后可查看')
  await tap('确定')
  const [{ exchangeId }] = (await xu.request('lnqapi/user/exchangePage', { currentPage: 1, pageSize: 0 })).data.records
  await xu.request('lnqapi/user/confirmExchange', { exchangeId })
  // The profile isn't opened again, so it has to notice the consent by itself.
  await flush(5000)
  expect(screenText()).not.toContain('交换照片后可查看')
  expect(photo()).not.toMatch(/^data:/)
})

test("if a video can't be played, the chart behind it can be opened", async () => {
  // Browsers reject play in this way when they don't allow a video to start.
  const refused = vi
    .spyOn(HTMLMediaElement.prototype, 'play')
    .mockRejectedValue(new DOMException('', 'NotAllowedError'))
  await openApp(profile(), { as: SONG })
  await tap('测八字')
  // Browsers also send this event for videos that don't play.
  document.querySelector('.bazi-video video')!.dispatchEvent(new Event('timeupdate'))
  await flush()
  expect(screenText()).toContain('点击查看')
  // The spy sits on the prototype and would otherwise affect videos in later tests.
  refused.mockRestore()
})

test('the preview of a profile leaves out missing answers', async () => {
  await openApp(EDITOR, { as: NEWCOMER })
  await tap('预览')
  expect(screenText()).toContain('是否购房：暂无信息')
})
