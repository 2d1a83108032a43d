/*
 * Walks through the ways in which a form can be left: by going back, by a restart, during loading
 * or saving, and below another page. `openApp` stands for a fresh start of the app, while `open`
 * puts a page on top of the running one. The tests then open the form again and check whether its
 * content was dropped, restored silently or offered in a question. Where timing matters, they
 * replace `fetch` with one that waits until the test lets it go on.
 */
import { expect, test } from 'vitest'
import { currentPage, hideTopPage, navigateTo, pageStack, showTopPage } from '@/platform/navigation'
import { overlays } from '@/platform/overlays'
import type { Query } from '@/platform/page-urls'
import { userIdIn } from '../../../backend/shared/request/people'
import { idOf } from '../../../test/records'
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
  withoutNetwork,
} from '../../../test/app'
import { leavePage } from './leave'

const QUESTION = '离开后，填写的内容不会保留'
const RESTORED = '已恢复上次填写内容'

async function open(url: string, query?: Query) {
  await navigateTo(url, query)
  await flush(600)
}

/**
 * Two forms that several tests share: `report` depends on what it is about, `phrase` creates a new
 * record each time.
 */
const report = { url: '/pages-pmz/user/reportingarticles', field: '请补充说明.......' }
const phrase = { url: '/pages-vq/message/changyy', field: '请输入您经常使用的回复语' }

test.each([
  {
    form: 'a report about a video',
    ...report,
    query: { videoContentReport: { id: '1', mid: '2' } },
    next: { videoContentReport: { id: '3', mid: '4' } },
  },
  { form: 'a new record', ...phrase, query: { cyyshenfen: '8' }, next: { cyyshenfen: '8' } },
  {
    form: 'a matchmaker’s client',
    url: '/pages-lnq/yuelao/publishingEditor/publishingEditor',
    field: '请输入手机号',
    query: {},
    next: {},
  },
])('$form asks before it is left, and leaves nothing for the next one', async ({ url, field, query, next }) => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await open(url, query)
  await type(field, '13800000009')
  await back()
  expect(screenText()).toContain(QUESTION)
  // Staying must keep the input, and the next attempt to go back must ask again.
  await tap('继续填写')
  expect(valueOf(field)).toBe('13800000009')
  await back()
  await tap('离开')
  expect(currentPage().route).not.toBe(url)
  await open(url, next)
  expect(valueOf(field)).toBe('')
  await back()
  // The new form is untouched. If anything had been left over from the one before, going back
  // could ask again.
  expect(screenText()).not.toContain(QUESTION)
  expect(currentPage().route).not.toBe(url)
})

test('after a restart, a report is restored only for the same video', async () => {
  const query = (id: string) => ({ videoContentReport: { id, mid: '2' } })
  await openApp(report.url, { as: 1, query: query('1') })
  await type(report.field, '盗用他人视频')
  await flush(500)
  await openApp(report.url, { query: query('3') })
  // The draft belongs to video 1. Opening the report on video 3 must neither show it nor remove
  // it, as the next start shows.
  expect(valueOf(report.field)).toBe('')
  await flush(500)
  await openApp(report.url, { query: query('1') })
  expect(valueOf(report.field)).toBe('盗用他人视频')
  expect(screenText()).toContain(RESTORED)
})

test('a report is restored after a restart even if its reasons could not be loaded', async () => {
  const [url, field] = ['/pages-vq/message/jubao', '请补充说明…']
  const query = { targetId: '4', targetType: '2' }
  await openApp('/pages/tabbar/my', { as: 1 })
  await withoutNetwork(async () => {
    await open(url, query)
    await type(field, '临时加价')
    await flush(1000)
    // The restart happens without a network too, so the text has to come from the device while the
    // list of reasons is missing.
    await openApp(url, { query })
    expect(valueOf(field)).toBe('临时加价')
  })
  await tap('重新加载')
  // The reasons arrive after the draft was restored, and loading them must not replace the text.
  expect(valueOf(field)).toBe('临时加价')
  await tap('确认提交')
  expect(screenText()).toContain('举报已保存')
})

test("after a restart, a report about one user isn't restored for another", async () => {
  await openApp('/pages/login/login', { as: 1 })
  // Goes through the person's page and its 举报 button, so the report gets its subject in the way
  // that a user would give it.
  const openReport = async (position: number) => {
    const query = { videouserId: userIdIn('pmz', idOf(position, 'people')) }
    await openApp('/pages-pmz/index/videoHomepageDetails/videoHomepageDetails', { query })
    await tap('举报')
    await flush(600)
  }
  await openReport(2)
  await type(report.field, '盗用他人视频')
  await openReport(3)
  expect(valueOf(report.field)).toBe('')
  await openReport(2)
  expect(valueOf(report.field)).toBe('盗用他人视频')
})

test('a new record that is left while it is being saved is only restored after a question', async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await open(phrase.url, { cyyshenfen: '8' })
  await type(phrase.field, '请稍等')
  const { fetch } = globalThis
  let fail = () => {}
  // The executor runs at once, so `fail` is set before anything can call it. All requests share
  // this promise and stay open until then.
  const failure = new Promise<Response>((_, reject) => (fail = () => reject(new TypeError('offline'))))
  globalThis.fetch = () => failure
  await tap('完成')
  await back()
  // Put back before the failure is reported, so that later requests reach the backend; the one
  // already sent still waits for `fail`.
  globalThis.fetch = fetch
  fail()
  await flush(600)
  expect(currentPage().route).not.toBe(phrase.url)
  await open(phrase.url, { cyyshenfen: '8' })
  expect(valueOf(phrase.field)).toBe('')
  // Nobody knows whether the record was stored, so the text isn't simply put into a new form,
  // where it might be sent twice.
  expect(screenText()).toContain('可能没有提交成功')
  await tap('重新填写')
  await back()
  // 重新填写 has discarded the draft, so the third visit has nothing left to ask about.
  await open(phrase.url, { cyyshenfen: '8' })
  expect(valueOf(phrase.field)).toBe('')
  expect(screenText()).not.toContain('继续编辑')
})

test('a new record that is left while it is being saved is not offered again once it is saved', async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await open(phrase.url, { cyyshenfen: '8' })
  await type(phrase.field, '路上堵车')
  const { fetch } = globalThis
  let answer = () => {}
  const waiting = new Promise<void>((resolve) => (answer = resolve))
  // The backend handles the request at once and only the answer is held back. The record is thus
  // stored while the form still waits.
  globalThis.fetch = async (...call) => {
    const response = await fetch(...call)
    return (await waiting, response)
  }
  await tap('完成')
  globalThis.fetch = fetch
  await back()
  await open(phrase.url, { cyyshenfen: '8' })
  // The first save is still unanswered here. The question must appear neither now nor after the
  // answer has arrived.
  expect(screenText()).not.toContain('继续编辑')
  answer()
  await flush(600)
  expect(screenText()).not.toContain('继续编辑')
  expect(valueOf(phrase.field)).toBe('')
})

test('a form in a sheet asks before its sheet closes, and is discarded with it', async () => {
  const page = '/pages-pmz/aboutPerson/heightRecord'
  await openApp(page, { as: 12, query: { babyId: '1' } })
  await tap('+ 添加')
  await type('请输入身高', '123')
  // Kept to compare the element itself below: a rebuilt sheet would show an equal field, but not
  // the same one.
  const formElement = document.querySelector('.van-popup .van-field')
  hideTopPage()
  await flush(1000)
  expect(document.querySelector('.page:not([inert=true])')?.textContent).toContain('+ 添加')
  showTopPage()
  await flush(400)
  expect(document.querySelector('.van-popup .van-field')).toBe(formElement)
  // The sheet closes while another page lies above.
  await open('/pages-vq/message/message4')
  expect(screenText()).not.toContain('身高')
  await back()
  expect(valueOf('请输入身高')).toBe('123')
  // Closes the topmost sheet directly instead of going back, and the question has to come on this
  // way as well.
  overlays.at(-1)!.close()
  await flush(400)
  expect(screenText()).toContain(QUESTION)
  await tap('离开')
  await flush(1000)
  await tap('+ 添加')
  expect(valueOf('请输入身高')).toBe('')
  await type('请输入身高', '124')
  // 离开 has discarded 123, but a restart asks nobody, so 124 must return once the sheet is opened
  // again.
  await openApp(page, { query: { babyId: '1' } })
  await tap('+ 添加')
  expect(valueOf('请输入身高')).toBe('124')
})

test('a form with a draft of its own is left without a question, and asks before it is restored', async () => {
  const page = '/pages-frs/boss/qudaoshang'
  await openApp('/pages/tabbar/my', { as: 9 })
  await open(page, { lxtype: 'save' })
  await type('请填写企业名称', '瑞和广告')
  await back()
  // No question was answered before this, so the page has closed at once. The question comes when
  // the form is opened again.
  expect(currentPage().route).not.toBe(page)
  await open(page, { lxtype: 'save' })
  expect(screenText()).toContain('是否继续编辑')
  await tap('继续编辑')
  expect(valueOf('请填写企业名称')).toBe('瑞和广告')
})

test('an article that the user doesn’t want to keep is gone', async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await open('/pages-pmz/story/story')
  await type('标题', '第一次骑车')
  await back()
  await tap('不保存')
  await open('/pages-pmz/story/story')
  expect(valueOf('标题')).toBe('')
})

test('an untouched form and a search ask no question', async () => {
  await openApp('/pages/tabbar/my')
  await open('/pages/login/zhuce', { fromcode: 'abc' })
  // The code comes from the address, not from the user, so it doesn't count as a change worth a
  // question.
  expect(screenText()).toContain('abc')
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/my')

  await openApp('/pages/tabbar/my', { as: 2 })
  await open('/pages-lnq/event/exactMatch/exactMatch')
  // Something is typed here, yet a search has nothing to lose when it is left.
  await type('学历', '本科')
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/my')
})

test.each([
  { url: '/pages/user/userInfo', query: {}, field: '用户名', button: '保存' },
  { ...phrase, query: { cyyshenfen: 8 }, button: '完成' },
])('$url closes once it is saved, even if another page lies above it', async ({ url, query, field, button }) => {
  await openApp('/pages/tabbar/my', { as: 1 })
  await open(url, query)
  await type(field, '阿远')
  const { fetch } = globalThis
  let answer = () => {}
  const waiting = new Promise<void>((resolve) => (answer = resolve))
  // Unlike an answer that is held back, the request itself waits here, so nothing is saved until
  // the other page lies on top.
  globalThis.fetch = async (...call) => (await waiting, fetch(...call))
  await tap(button)
  await open('/pages/seting/fontSize')
  globalThis.fetch = fetch
  answer()
  // Longer than the 1000 ms that `leavePage` waits by default before it closes anything.
  await flush(1500)
  expect(currentPage().route).toBe('/pages/seting/fontSize')
  await back()
  await flush(600)
  // The form has closed below the font page, so going back skips it.
  expect(currentPage().route).toBe('/pages/tabbar/my')
})

test('pages that close below another one leave the first page open', async () => {
  await openApp('/pages/user/userInfo', { as: 1 })
  const page = currentPage()
  await open('/pages/seting/fontSize')
  // The form is at position 1, so `back: 2` would also reach position 0. `leavePage` spares that
  // one, and just the form closes.
  void leavePage(page, { back: 2 })
  await flush(1000)
  expect(pageStack().map(({ route }) => route)).toEqual(['/pages/tabbar/home', '/pages/seting/fontSize'])
})

test('a form that is left while it is loading stores no draft, and asks nothing on the next page', async () => {
  // Holds back the requests of the page until it has been left, so that its record arrives for a
  // form that is already gone. With `text`, something was typed before that and the question has
  // to be answered.
  const leaveWhileLoading = async (url: string, query: Query, text?: string) => {
    const { fetch } = globalThis
    let answer = () => {}
    const waiting = new Promise<void>((resolve) => (answer = resolve))
    globalThis.fetch = async (...call) => (await waiting, fetch(...call))
    await open(url, query)
    if (text) await type('请输入宝贝姓名', text)
    await back()
    if (text) await tap('离开')
    globalThis.fetch = fetch
    answer()
    await flush(1000)
    expect(currentPage().route).toBe('/pages/tabbar/my')
  }
  const child = '/pages-pmz/aboutPerson/badyrialmaterial'
  await openApp('/pages/tabbar/my', { as: 16 })
  await leaveWhileLoading(child, { userId: '1' }, '小米')
  await open(child, { userId: '1' })
  expect(valueOf('请输入宝贝姓名')).toBe('')
  await back()

  const dealer = '/pages-frs/boss/qudaoshang'
  await open(dealer, { lxtype: 'save' })
  await type('请填写企业名称', '瑞和广告')
  await back()
  // This time nothing is typed, but a draft from the visit before is waiting. Its question must
  // not appear on the page below, and the draft must still be there for the next visit.
  await leaveWhileLoading(dealer, { lxtype: 'save' })
  expect(screenText()).not.toContain('是否继续编辑')
  await open(dealer, { lxtype: 'save' })
  expect(screenText()).toContain('是否继续编辑')
})

test('after a lost response, the next record is sent without a question', async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  for (const text of ['请稍等', '马上到']) {
    await open(phrase.url, { cyyshenfen: 8 })
    expect(valueOf(phrase.field)).toBe('')
    await type(phrase.field, text)
    if (text === '请稍等') {
      // The backend stores the first phrase, but the form doesn't learn of it and stays open, so
      // it has to be left by hand.
      await withLostResponses(() => tap('完成'))
      await back()
      await tap('离开')
    } else await tap('完成')
  }
  // The second phrase is a record of its own and must not be taken for a repetition of the first.
  expect(screenText()).not.toContain('上次的内容已提交成功')
  const { request } = await otherUsers().logIn(1)
  const { data } = await request('vqapp/usefulExpressions/get', { type: '8' })
  const texts = data.map(({ content }: { content: string }) => content)
  // Both must be stored; the order and other phrases of this user don't matter.
  expect(texts).toEqual(expect.arrayContaining(['请稍等', '马上到']))
})
