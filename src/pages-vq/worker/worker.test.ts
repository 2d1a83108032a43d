/*
 * Drives the job seeker's pages and a list of positions as a user would, by tapping visible texts
 * and typing into fields, and then checks the screen or the backend. Where the screen alone could
 * mislead, a second login of the same user through otherUsers() reads or changes the same data, as
 * another phone would. The waits between taps give popups, requests and page changes time to
 * finish before the next text is looked up.
 */
import { expect, test } from 'vitest'
import { flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../../test/app'

/**
 * Searches only the last page, because pages lower in the stack can hold fields with the same
 * label. If no row contains the label, the click throws and the test stops there.
 */
const field = async (label: string) => {
  const row = [...document.querySelectorAll('.page:last-of-type .van-field')].find((row) =>
    row.textContent!.includes(label),
  )!
  row.querySelector<HTMLElement>('textarea, input')!.click()
  await flush(500)
}

test("a job seeker's wishes are chosen on three pages, and recruiters find them", async () => {
  await openApp('/pages-vq/worker/gerenxinxi', { as: 20 })
  await flush(500)
  await tap('求职意向')
  await flush(500)
  await field('期望职位')
  await tap('技术研发')
  await flush(500)
  await tap('测试工程师')
  await tap('确定')
  await flush(500)
  await field('求职区域')
  await tap('杭州市')
  await tap('确定')
  await flush(500)
  await field('期望薪资')
  await flush(500)
  await tap('确定')
  await tap('保存')
  await flush(1500)
  expect(screenText()).toMatch(/测试工程师.*杭州市/s)
  const luo = await otherUsers().logIn(20)
  // Reads the wish back through a separate login, so a page that only displayed the choice without
  // saving it would fail.
  expect((await luo.request('vqapp/vitae/enterVitaeHome')).data.intentions).toContain('测试工程师')
})

test('the filters of a list of positions are restored', async () => {
  await openApp('/pages-vq/enterprise/gengduo', { as: 2 })
  await flush(500)
  await tap('筛选')
  await flush(500)
  await tap('8千-1.2万')
  await tap('本科')
  await tap('确定')
  await flush(1000)
  // The number counts the chosen filters: one salary range and one degree give 2.
  expect(screenText()).toContain('筛选·2')
  expect(screenText()).toContain('图书编辑')
  expect(screenText()).not.toContain('产品经理')
  await tap('筛选·2')
  await flush(500)
  expect(document.querySelectorAll('.filters .chosen')).toHaveLength(2)
})
test('a period can be confirmed without turning the picker, and users without a résumé are asked to write one', async () => {
  await openApp('/pages-vq/worker/jianli3', { as: 2 })
  // Both pickers are confirmed untouched, so the period has to come from their initial values.
  for (const end of ['起始日期', '结束日期']) {
    await tap(end)
    await tap('确定')
  }
  await field('学历')
  await tap('确定')
  await type('学校名称', '苏州大学')
  await type('专业名称', '设计学')
  await type('在校经历', '学生会')
  await tap('保存')
  await flush(1000)
  const su = await otherUsers().logIn(2)
  const { data } = await su.request('vqapp/vitae/getVitaeEducationExperienceList')
  expect(data[0]).toMatchObject({ schoolName: '苏州大学', startTime: expect.stringMatching(/^\d{4}-\d\d$/) })

  await openApp('/pages-vq/worker/fujian', { as: 16 })
  await tap('去填写')
  expect(screenText()).toContain('个人信息')
})

test("a résumé that couldn't be loaded is never replaced by an empty form", async () => {
  await openApp('/pages-vq/worker/yinsi', { as: 2 })
  await withoutNetwork(async () => {
    await openApp('/pages-vq/worker/user')
    await flush(500)
    // This tap loads the tab while requests fail; the same tap after the block has to load the
    // real résumé.
    await tap('用户')
    expect(screenText()).toContain('网络异常，请重试')
    expect(screenText()).not.toContain('个人信息')
  })
  await tap('用户')
  await flush(500)
  expect([...document.querySelectorAll('input')].map(({ value }) => value)).toContain('苏婉清')
})

test('blocking an industry keeps those that another phone has blocked', async () => {
  await openApp('/pages-vq/worker/hangye', { as: 2 })
  const { request } = await otherUsers().logIn(2)
  const industries = async () => (await request('GET vqapp/vitae/searchPostList')).data as Record<string, unknown>[]
  const blocked = async () => (await industries()).filter(({ isCheck }) => isCheck).map(({ postName }) => postName)
  const [first, second] = await industries()
  // The page has already loaded its list, so it doesn't know about this second blocked industry
  // when it saves the first.
  await request('vqapp/vitae/addDullPosts', [second])
  await tap(String(first.postName))
  await tap('确定1/5')
  // The order is that of the industry list, which blocked() filters, not the order of blocking.
  expect(await blocked()).toEqual([first.postName, second.postName])
})
