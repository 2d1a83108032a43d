/*
 * Opens pages of the app while chosen requests fail or bring odd data, and checks that the rest of
 * each form stays usable. A failure lasts as long as the callback given to `withFailing`; a tap on
 * 重新加载 after it goes through the previous `fetch` again. The results are read from the screen's
 * text or, through `fieldOf`, from the value in a field.
 */
import { expect, test, vi } from 'vitest'
import { flush, openApp, screenText, tap, type } from '../../../test/app'

async function withFailing(urls: RegExp, work: () => Promise<void>) {
  // Taken before the spy is set, so that other URLs still get through: calling `globalThis.fetch`
  // inside the mock would call the mock itself.
  const { fetch } = globalThis
  const fetchSpy = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation((url, options) =>
      urls.test(String(url)) ? Promise.reject(new TypeError('offline')) : fetch(url, options),
    )
  await work()
  fetchSpy.mockRestore()
}

test('a form works without one of its lists, which can be loaded again', async () => {
  await openApp('/pages/login/login')
  await withFailing(/sys\/dict\/data\/list/, async () => {
    await openApp('/pages-frs/entrepreneur/settled', { as: 7 })
    await flush(500)
    await tap('所属领域')
    expect(screenText()).toContain('加载失败')
  })
  await tap('重新加载')
  await flush(500)
  await tap('确定')
  expect(screenText()).not.toMatch(/加载失败|所属领域\s*请选择/)
})

test("options without a name aren't offered, and cause no error", async () => {
  await openApp('/pages/login/login')
  const { fetch } = globalThis
  const fetchSpy = vi.spyOn(globalThis, 'fetch').mockImplementation(async (url, options) => {
    const response = await fetch(url, options)
    if (!String(url).includes('selectBySId')) return response
    // Reading the body uses it up, so a new response has to be built. The nameless options are put
    // in front, and 确定 below must still give the field a text.
    const { data, ...body } = await response.json()
    return Response.json({ ...body, data: [{ id: 1 }, { id: 2, content: null }, ...data] })
  })
  await openApp('/pages-vq/enterprise/release', { as: 3 })
  await tap('最低学历')
  expect([...document.querySelectorAll('.van-picker-column__item')].map(({ textContent }) => textContent)).toContain(
    '本科',
  )
  await tap('确定')
  fetchSpy.mockRestore()
  expect(fieldOf('最低学历')).not.toBe('')
})

test('a résumé shows the loaded lists, and which ones are missing', async () => {
  await withFailing(/getVitaeSkillList/, async () => {
    await openApp('/pages-vq/worker/gerenxinxi', { as: 2 })
    await flush(500)
    // The `s` flag lets `.` cross line breaks: the school's name has to be shown although the list
    // of skills is missing.
    expect(screenText()).toMatch(/苏州湖畔艺术学院.*专业技能\s*加载失败/s)
  })
  await tap('重新加载')
  await flush(500)
  expect(screenText()).not.toMatch(/加载失败|展示你的专业能力/)
})

test('an advertiser sees the balance without the categories, whose ids are hidden', async () => {
  await withFailing(/pmzAdvertisingCategory|getSelect/, async () => {
    await openApp('/pages-pmz/user/advertiserfranchise', { as: 19 })
    expect(screenText()).toMatch(/余额:￥\d/)
    // The category's bare id must not stand in the field while its name is unknown.
    expect(fieldOf('选择分类')).toBe('')
    await openApp('/pages-pmz/tabbar/videoY2', { query: { video: '/saved/gone', shuiyin: '/saved/gone' } })
    await type('添加作品描述....', '周末试坐')
    // Still inside `withFailing`, so this attempt fails too, and the button must be there for
    // another one.
    await tap('重新加载')
  })
  await tap('重新加载')
  await tap('绘本')
  expect(screenText()).not.toContain('加载失败')
})

test('an article can be written while its categories are missing', async () => {
  await withFailing(/pmzArticleClassify/, async () => {
    await openApp('/pages-pmz/story/story', { as: 12 })
    await type('标题', '睡前十分钟')
    await tap('文章分类')
    expect(screenText()).toContain('加载失败')
  })
  await tap('重新加载')
  await tap('确定')
  expect(screenText()).not.toMatch(/加载失败|文章分类\s*请选择/)
})

/**
 * May stand below its uses, since the test callbacks run after the whole module has been
 * evaluated.
 */
const fieldOf = (label: string) =>
  [...document.querySelectorAll('.van-field')]
    .find((field) => field.textContent!.includes(label))!
    .querySelector<HTMLInputElement>('input, textarea')!.value
