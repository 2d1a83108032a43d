/*
 * Checks what a user sets or writes in the personal tab and its pages: language, background,
 * feedback and the number of halls. Several tests leave a page and return, since the point is what
 * has been kept or updated in the meantime.
 */
import { expect, test } from 'vitest'
import { expireSession } from '@/common/session'
import { back, flush, openApp, otherUsers, screenText, tap, type, withServerErrors } from '../../../test/app'

const openTab = async (as: number) => {
  await openApp('/pages-kvr/tabbar/index', { as })
  await flush(1000)
  await tap('我的')
  await flush(600)
}

test('the language changes immediately, also in shared components, and is used on the next phone', async () => {
  await openApp('/pages-kvr/zor/user/shezhi/yuyan', { as: 12 })
  const ye = await otherUsers().logIn(12)
  await tap('English')
  expect(screenText()).toContain('Language')
  // Failing requests make the shared retry button appear, and its wording shows which language is
  // in use.
  await withServerErrors(async () => {
    await openApp('/pages-kvr/qin/qinyoutuan')
    expect(screenText()).toContain('Try again')
    // Other mini-apps stay in Chinese.
    await openApp('/pages-vq/message/message4')
    expect(screenText()).toContain('重新加载')
  })
  await openApp('/pages-kvr/quib/jiazu/chuangjiancitang')
  await tap('Complete ￥1')
  expect(screenText()).toContain('Please fill in Ancestral Hall Name')
  const { data: book } = await ye.request('qpapi/userFamily/save', { name: '叶', description: '南阳堂' })
  await openApp('/pages-kvr/quib/zupu/zupuChuangJian', { query: { type: 'edit', id: book.id } })
  const description = document.querySelector('textarea')!
  // Leaves a change unsaved, so that going back has to ask first.
  description.value = '下邳堂'
  description.dispatchEvent(new Event('input'))
  await back()
  const question = document.querySelector('.van-dialog')!.textContent
  expect(question).toContain('won’t be kept')
  // No Chinese character may be left in the question. The u flag is needed for \p{...} to match a
  // script.
  expect(question).not.toMatch(/\p{Script=Han}/u)
  await tap('Leave')
  expect((await ye.request('qpapi/user/queryUserCharset')).data.charset).toBe('English')
  await openApp('/pages-kvr/zor/user/shezhi/yuyan')
  // The following tests look for Chinese words, so the language is set back.
  await tap('简体中文')
})

test.each(['怀恩堂', '祠堂'])("the user's own tab shows the correct number of halls (%s)", async (kind) => {
  await openTab(1)
  // Takes the digits right before the name, as in 2祠堂, which is also the text tapped next.
  const [, count] = new RegExp(`(\\d+)${kind}`).exec(screenText())!
  await tap(count + kind)
  await flush(500)
  // Each hall in the list shows 创建人 once. Without any hall, match gives null and the check fails,
  // so the user needs at least one of each kind.
  expect(screenText().match(/创建人/g)).toHaveLength(Number(count))
})

test("the user's own tab shows the chosen background and new answers to feedback", async () => {
  await openTab(2)
  expect(screenText()).toMatch(/苏婉清[^]*13800000002[^]*家谱/)
  const dots = () => document.querySelectorAll('.my .menu-entries .van-badge--dot').length
  await tap('风格切换')
  await tap('青山')
  await flush(1500)
  expect(document.querySelector<HTMLElement>('.my')!.style.backgroundImage).toContain('ground-2')

  await tap('系统公告')
  await back()
  // Counted after the announcements were opened, so that reading them can't affect the difference
  // checked below.
  const before = dots()
  await tap('信息中心')
  await tap('意见反馈')
  await type('请详细描述您的问题', '家谱能加上照片吗？')
  await tap('留言')
  expect(screenText()).toMatch(/家谱能加上照片吗？/)
  await back()
  await back()
  await flush(10_000)
  await tap('我的')
  expect(dots()).toBe(before + 1)
  await tap('信息中心')
  await tap('意见反馈')
  expect(screenText()).toContain('系统回复')
})

test('unsent feedback is hidden while the session of its author has expired', async () => {
  const feedback = '/pages-kvr/zor/user/shezhi/pintailiuyan'
  const typed = () => document.querySelector<HTMLInputElement>('[placeholder="请详细描述您的问题"]')!.value
  await openApp(feedback, { as: 2 })
  await type('请详细描述您的问题', '请帮我改名字')
  await flush(500)
  expireSession()
  await openApp(feedback)
  expect(typed()).toBe('')
  // Gives the empty form time to be stored. If it replaced the author's draft, the last check
  // would fail.
  await flush(500)
  await openApp(feedback, { as: 2 })
  expect(typed()).toBe('请帮我改名字')
})
