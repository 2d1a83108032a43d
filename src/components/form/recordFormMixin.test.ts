/*
 * Drives whole pages by typing and tapping, and checks what the user sees and what ends up stored
 * when responses are lost, records change elsewhere, sessions end or loading fails. Most tests
 * open a form, disturb one step, then submit or open it again. Stored values are read through a
 * separate login, so that they don't depend on the state of the page under test. Helpers that
 * disturb the network wrap just the tap that has to fail, because the steps after it need working
 * requests.
 */
import { expect, test } from 'vitest'
import { expireSession } from '@/common/session'
import { overlays } from '@/platform/overlays'
import { currentPage, navigateTo } from '@/platform/navigation'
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
import { rows, withLostChange } from '../../../test/records'

/**
 * Creates a record by default, and edits an existing one if the query has `type: 'edit'` and an
 * id.
 */
const FORM = '/pages-kvr/quib/zupu/zupuChuangJian'
const write = (description: string) => type('请输入家谱简介', description)
/**
 * Sorted, so that comparisons don't depend on the order in which the backend lists records.
 */
async function written(): Promise<string[]> {
  const { data } = await (await otherUsers().logIn(3)).request('qpapi/userFamily/listPage', { pageNo: 1, pageSize: 50 })
  return data.records.map(({ description }: { description: string }) => description).sort()
}

test('a record with a lost response is stored once, also after a correction', async () => {
  await openApp(FORM, { as: 3 })
  const before = await written()
  // Filters by text, so a description that was already stored before the test would go unnoticed
  // here.
  const now = async () => (await written()).filter((description) => !before.includes(description))
  await type('姓氏', '陈')
  await write('颖川堂')
  await withLostResponses(() => tap('下一步'))
  expect(screenText()).toContain('网络异常')
  // The page reports a network error although the record was stored.
  expect(await now()).toEqual(['颖川堂'])

  await write('颍川堂')
  // This attempt fails as well, and must not make the form forget that the first text may be
  // stored.
  await withoutNetwork(() => tap('下一步'))
  await tap('下一步')
  expect(screenText()).toContain('上次的内容已提交成功')
  // Closes the question like the back button does.
  overlays.at(-1)!.close()
  await flush(500)
  await tap('下一步')
  await tap('不用了')
  expect(currentPage().route).toBe(FORM)
  // Neither closing the question nor declining it may send the correction.
  expect(await now()).toEqual(['颖川堂'])
  await tap('下一步')
  await tap('再提交一份')
  // By code unit, 颍 sorts before 颖.
  expect((await now()).sort()).toEqual(['颍川堂', '颖川堂'])
})

test('a new text that was written after a lost response is sent, too', async () => {
  await openApp(FORM, { as: 3 })
  const before = await written()
  await type('姓氏', '林')
  await write('西河堂')
  await withLostResponses(() => tap('下一步'))
  // Opens the form afresh, so what was sent before is known only from the draft.
  await openApp(FORM)
  await tap('继续编辑')
  await write('九牧堂')
  await tap('下一步')
  await tap('再提交一份')
  // Two more: the one whose response was lost and the new text.
  expect(await written()).toHaveLength(before.length + 2)
  expect(await written()).toContain('九牧堂')
})

test('a new record leaves no draft after it was saved', async () => {
  await openApp(FORM, { as: 3 })
  await type('姓氏', '吕')
  await write('河东堂')
  await tap('下一步')
  const { request } = await otherUsers().logIn(3)
  const { data } = await request('qpapi/userFamily/listPage', { pageNo: 1, pageSize: 50 })
  const { id } = data.records.find(({ description }: { description: string }) => description === '河东堂')
  await request('qpapi/userFamily/update', { id, name: '吕', description: '东平堂' })
  // The text has changed elsewhere since it was saved, so a draft left behind would show up as
  // 河东堂.
  await openApp(FORM, { query: { type: 'edit', id } })
  expect(valueOf('请输入家谱简介')).toBe('东平堂')
})

test('returning to a record without changing it asks no question', async () => {
  await openApp(FORM, { as: 3 })
  await type('姓氏', '何')
  await write('庐江堂')
  document.dispatchEvent(new Event('pointerdown'))
  await tap('下一步')
  await back()
  expect(currentPage().route).toBe(FORM)
  // Saving made the form's values its new base. If they still counted as changes, a question could
  // keep the page open.
  await back()
  expect(currentPage().route).toBe('/pages/tabbar/home')
})

test('a correction after a lost response is saved', async () => {
  await openApp(FORM, { as: 3 })
  const path = 'qpapi/userFamily'
  const { request } = await otherUsers().logIn(3)
  const { data } = await request(`${path}/save`, { name: '黄', description: '江夏' })
  await openApp(FORM, { as: 3, query: { type: 'edit', id: data.id } })
  await write('江厦堂')
  // The backend now has 江厦堂, which the form's base doesn't. The next merge must recognise it as
  // the user's own text instead of a change from elsewhere.
  await withLostResponses(() => tap('编辑并下一步'))
  await write('江夏堂')
  await tap('编辑并下一步')
  // Repeating an update creates no second record, so there is nothing to ask.
  expect(screenText()).not.toContain('上次的内容已提交成功')
  expect(await written()).toContain('江夏堂')
})

test('the first text in a profile can be corrected after a lost response', async () => {
  const [url, field] = ['/pages-frs/user/userInfo', '请撰写一段适合展示的个人优势']
  await openApp(url, { as: 16 })
  await type(field, '懂供应链')
  await withLostChange(() => tap('保存'))
  expect(screenText()).toContain('网络异常')
  await type(field, '懂供应链和出口')
  await tap('保存')
  expect(screenText()).not.toContain('再提交一份')
  await openApp(url)
  // Read from a page opened anew, as the old one would show the typed text even if it wasn't
  // stored.
  expect(valueOf(field)).toBe('懂供应链和出口')
})

test('a text that another phone has changed back stays that way', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id } = (await request('qpapi/userFamily/save', { name: '许', description: '高阳堂' })).data
  await openApp(FORM, { query: { type: 'edit', id } })
  // After both rounds, the last text sent and the form's base are 洗耳堂, while 太岳堂 is an earlier
  // text of the same form.
  for (const text of ['太岳堂', '洗耳堂']) {
    await write(text)
    await tap('编辑并下一步')
    await back()
  }
  // Only the last text sent may count as the form's own. If 太岳堂 did too, the merge would keep 洗耳堂
  // and undo this change.
  await request('qpapi/userFamily/update', { id, name: '许', description: '太岳堂' })
  await type('姓氏', '徐')
  await tap('编辑并下一步')
  expect(await written()).toContain('太岳堂')
})

test('a restored draft is announced, also if the form starts without the field', async () => {
  await openApp('/pages-qf/healthfile/createArchive', { as: 1 })
  await type('姓名', '林小满')
  // Drafts are saved with a delay, so the app is opened again only after a pause.
  await flush(1000)
  await openApp('/pages-qf/healthfile/createArchive')
  expect(screenText()).toContain('已恢复上次填写内容')
})

test("the reason why a record can't be loaded stays visible", async () => {
  const { id } = rows('memorial_halls')[0]
  await openApp('/pages-kvr/zor/huaientang/xiugaihuaientang', { as: 16, query: { citangId: id } })
  // The reason is kept until a later load succeeds, so it must outlast this wait.
  await flush(5000)
  expect(screenText()).toContain('只有成员和他们的亲友可以进入')
})

test('what is typed before the record has loaded is saved', async () => {
  await openApp('/pages/login/login', { as: 1 })
  const { fetch } = globalThis
  let load = () => {}
  // The callback runs at once, so `load` is already the real resolver when the request starts to
  // wait for it.
  const loading = new Promise<void>((resolve) => (load = resolve))
  globalThis.fetch = async (...call) => {
    if (String(call[0]).includes('vj/userInfo')) await loading
    return fetch(...call)
  }
  await navigateTo('/pages/user/userInfo')
  await flush(400)
  await type('用户名', '阿远')
  // The record is still missing, so submitting waits for the load that is already running.
  await tap('保存')
  // The held request calls the saved `fetch` itself and goes on normally after `load()`.
  globalThis.fetch = fetch
  load()
  await flush(600)
  expect(screenText()).toContain('保存成功')
  expect((await (await otherUsers().logIn(1)).request('vj/userInfo')).data.nickname).toBe('阿远')
})

test('changes to a record survive the end of the session, and are merged with newer ones', async () => {
  await openApp('/pages/login/login', { as: 3 })
  const { request } = await otherUsers().logIn(3)
  const { id } = (await request('qpapi/userFamily/save', { name: '何', description: '庐江堂' })).data
  await openApp(FORM, { query: { type: 'edit', id } })
  await write('庐江何氏')
  // The page now ends under another session, so it leaves the draft alone instead of discarding
  // it.
  expireSession()
  await flush(100)
  // Changes only the name; the description equals the form's base. Each side has thus changed a
  // different field, and both changes are kept without a question.
  await request('qpapi/userFamily/update', { id, name: '贺', description: '庐江堂' })
  await openApp('/pages/login/login', { as: 3 })
  await openApp(FORM, { query: { type: 'edit', id } })
  await flush(500)
  expect(screenText()).toContain('已恢复上次填写内容')
  await tap('编辑并下一步')
  expect((await request('GET qpapi/userFamily/queryById', { id })).data).toMatchObject({
    name: '贺',
    description: '庐江何氏',
  })
})

test.each([
  { form: '/pages/user/userInfo', field: '用户名', button: '保存' },
  { form: '/pages-vq/article/fabu2?type=1', field: '说点什么，听说带图的内容更受欢迎哦~', button: '发布' },
])("$form can't be changed while it is being saved, as the change would be lost", async ({ form, field, button }) => {
  await openApp(form, { as: 1 })
  const isLocked = () => document.querySelector('.page:last-of-type .van-field')!.matches('[inert]')
  await type(field, '阿远')
  const { fetch } = globalThis
  let fail = () => {}
  // Stays pending until `fail` is called, which holds the form in the middle of saving.
  const failure = new Promise<Response>((_, reject) => (fail = () => reject(new TypeError('offline'))))
  globalThis.fetch = () => failure
  await tap(button)
  expect(isLocked()).toBe(true)
  // Restored before the failure, so that whatever the page requests next isn't answered by the
  // rejected promise.
  globalThis.fetch = fetch
  fail()
  await flush(600)
  expect(screenText()).toContain('网络异常')
  // A failed save must unlock the fields, or the user could neither correct the form nor try
  // again.
  expect(isLocked()).toBe(false)
})

test("a form can't be saved if its record couldn't be loaded", async () => {
  await openApp('/pages-kvr/zor/jiazutang/xinjianpaiwei?citangID=404', { as: 1 })
  expect(screenText()).toContain('该祠堂不存在或已删除')
  // The button itself has to be missing, so that no submission can start.
  expect(screenText()).not.toContain('完成')
})
