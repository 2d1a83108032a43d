/*
 * Follows the teachers' part of the mini-app from several sides: guests, a pupil who pays, and
 * teachers who manage their works. Many tests interrupt the usual course with a lost connection, a
 * failing server or a change made from a second session. They check that the pages then neither
 * lose work, nor ask for another payment, nor report a wrong state.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { storage } from '@/platform/storage'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withoutNetwork,
  withServerErrors,
} from '../../../test/app'

const TABS = '/pages-dvq/tabbar/index'
// Marks both guides as seen before each test, so that they don't appear over the pages.
beforeEach(() => {
  for (const key of ['dvq_home_guide_seen', 'dvq_mine_guide_seen'] as const) storage.set(key, true)
})

/**
 * The field is found by its placeholder, which differs between a comment and a reply.
 */
const sendComment = async (field: string, text: string) => {
  await type(field, text)
  await tap('发送')
  await flush(600)
}

test('guests can look at the mini-app, and have to log in to open anything', async () => {
  await openApp(TABS)
  await flush(1000)
  expect(screenText()).toContain('文言文入门：六步读懂一篇短文')
  await tap('名师驻教')
  await flush(600)
  expect(screenText()).not.toContain('发表知识')
  expect(document.querySelectorAll('.page')).toHaveLength(3)
  await back()
  await tap('答疑解惑')
  await flush(600)
  // The second entry must end with as many pages as the first, so going back has left nothing
  // behind.
  expect(document.querySelectorAll('.page')).toHaveLength(3)
})

test('a pupil buys an article, reads it and writes a comment', async () => {
  const END = '你会发现自己看诗的时候不慌了'
  await openApp('/pages-dvq/educate/list', { as: 2 })
  await tap('读古诗的五个问题：考场上不再空着')
  await flush(600)
  expect(screenText()).not.toContain(END)
  await tap('付费阅读')
  await tap('立即解锁')
  await flush(600)
  await tap('立即支付')
  await flush(600)
  // After the payment, the article can't be reloaded at first.
  const { fetch } = globalThis
  // Only the article's requests fail, as they would offline, while the payment goes through. The
  // real function was taken out beforehand, because calling the mocked one here would never end.
  const fetchMock = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, options) =>
      String(url).includes('dvq/knowledge/') ? Promise.reject(new TypeError('offline')) : fetch(url, options),
    )
  await tap('确认支付')
  await flush(2000)
  fetchMock.mockRestore()
  // The payment succeeded even though the article didn't load, so the page must not offer it for
  // sale again.
  expect(screenText()).not.toContain('付费阅读')
  await tap('重新加载')
  await flush(500)
  expect(screenText()).toContain(END)

  await sendComment('发表评论...', '五个问题都抄在书上了')
  expect(screenText()).toContain('2条评论')
  // Tapping a comment turns the next text into a reply, and the field then names the comment's
  // author.
  await tap('五个问题都抄在书上了')
  await sendComment('回复@苏婉清', '还有第三问最有用')
  // The number of comments doesn't include replies.
  expect(screenText()).toMatch(/2条评论.*还有第三问最有用.*收起评论/s)
  await back()
  await tap('已阅读')
  await flush(400)
  expect(screenText()).toContain('读古诗的五个问题')
})

test('a course asks for the payment after its free part, and its teacher can withdraw it', async () => {
  await openApp('/pages-dvq/teachers/kechengDetail', { as: 2, query: { id: '3' } })
  const video = document.querySelector('video')!
  expect(screenText()).not.toContain('当前课程需要解锁观看')
  // Setting the time doesn't play the video, so the event that reports the progress is sent by
  // hand. At 25 seconds the free part is over.
  video.currentTime = 25
  video.dispatchEvent(new Event('timeupdate'))
  await flush()
  expect(screenText()).toContain('当前课程需要解锁观看')

  await flush(1000)
  // Opens the same course as its teacher, who gets a button to withdraw it instead of one to pay.
  await openApp('/pages-dvq/teachers/kechengDetail', { as: 1, query: { id: '3' } })
  expect(screenText()).not.toContain('解锁课程')
  await tap('下架课程')
  await tap('确认')
  await flush(600)
  expect(screenText()).toContain('上架课程')
  await tap('上架课程')
  await flush(600)
  expect(screenText()).toContain('下架课程')
})

test("an error isn't taken for a missing application, and doesn't create a new work", async () => {
  await openApp(TABS, { as: 16 })
  // No connection and an error from the server are separate cases, and the form must stay hidden
  // in both.
  for (const withFailure of [withoutNetwork, withServerErrors]) {
    await withFailure(async () => {
      await openApp('/pages-dvq/teachers/ruzhu')
      expect(screenText()).toContain('重新加载')
      expect(screenText()).not.toContain('提交')
    })
    await flush(1000)
  }
  await openApp('/pages-dvq/teachers/ruzhu', { as: 16 })
  await tap('提交')
  expect(screenText()).toContain('请进行实名认证')

  // No work has the id 0. A form that treated it as a missing id would open empty, and saving
  // would create a new work.
  await openApp('/pages-dvq/teachers/fabu', { as: 11, query: { id: '0', type: '图文' } })
  expect(screenText()).toContain('重新加载')
  expect(screenText()).not.toContain('存草稿')
})

test('a published work can be changed, and saved as a draft again', async () => {
  await openApp('/pages-dvq/teachers/fabiaoZhishi', { as: 13 })
  await tap('六个时态，一条时间线就够了')
  await flush(600)
  await type('请输入标题', '时态：先画一条线')
  await tap('存草稿')
  expect(screenText()).toContain('修改成功')
  // Leaves time to return from the form to the list, where the work must be gone because it is a
  // draft now.
  await flush(1500)
  expect(screenText()).not.toContain('六个时态')
  await tap('草稿箱')
  await flush(600)
  expect(screenText()).toContain('时态：先画一条线')

  await openApp('/pages-dvq/teachers/fabuKecheng', { as: 1, query: { id: '2' } })
  // This course is free and has no trial part, so neither a price nor a duration is needed.
  await tap('发布')
  expect(screenText()).toContain('发布成功')
  // Without an id the form is for a new course, and there the trial time is required.
  await openApp('/pages-dvq/teachers/fabuKecheng', { as: 1 })
  await tap('发布')
  expect(screenText()).toContain('请输入试看时间')
})

test("a withdrawn course isn't called published after a change", async () => {
  await openApp('/pages/tabbar/my', { as: 1 })
  // Withdraws the course from a second session of the same teacher before the form is opened.
  await (await otherUsers().logIn(1)).request('PUT dvq/teacher/course/offline/2')
  await openApp('/pages-dvq/teachers/fabuKecheng', { query: { id: '2' } })
  await tap('发布')
  expect(screenText()).toContain('已保存，课程仍未上架')
  expect(screenText()).not.toContain('发布成功')
})

test('a draft that was published on another phone stays published', async () => {
  await openApp('/pages/tabbar/my', { as: 13 })
  const phone = await otherUsers().logIn(13)
  const [{ id }] = (await phone.request('GET dvq/knowledge/user')).data
  const work = (await phone.request(`GET dvq/knowledge/${id}`)).data
  // Makes the work a draft, so that the form opens with that state.
  await phone.request('PUT dvq/knowledge', { ...work, drafts: 0 })
  await openApp('/pages-dvq/teachers/fabu', { query: { id } })
  // Publishes it while the form is open. The form still holds the old state, and saving it must
  // not undo the publication.
  await phone.request('PUT dvq/knowledge', { ...work, drafts: 1 })
  await tap('存草稿')
  expect(screenText()).toContain('已在别处发布')
  // Asks the backend itself, because the message alone wouldn't prove that the work is still
  // published; 1 means published.
  expect((await phone.request(`GET dvq/knowledge/${id}`)).data.drafts).toBe(1)
})
