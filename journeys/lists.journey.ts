/*
 * Checks that long lists stay cheap, both in rendered rows and in requests. The first test
 * replaces the server's answers with 1000 made-up rows, scrolls to the end and back, and counts
 * the articles in the document. The second slows down the pictures and counts how often the feed
 * asks for data.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startTestApp } from './phone'

let testApp: Awaited<ReturnType<typeof startTestApp>>
beforeAll(async () => void (testApp = await startTestApp()))
afterAll(() => testApp.close())

test('a long list only renders rows near the screen', async () => {
  const phone = await testApp.phone(2)
  const title = (row: number) => `第${row}条`
  await phone.route('**/ric/list', (route) => {
    // Pages count from 1: page 3 starts with row (3 - 1) * 10 + 0 + 1 = 21. Page 100 ends with row
    // 1000, and page 101 is empty, which ends the list.
    const { _p_no: page } = route.request().postDataJSON()
    const records = Array.from({ length: 10 }, (_, index) => {
      const row = (page - 1) * 10 + index + 1
      return {
        id: String(row),
        nickname: title(row),
        content: '一段话。'.repeat(20),
        createTime: '',
        header: '/favicon.png',
      }
    })
    return route.fulfill({ json: { code: 200, data: { records: page <= 100 ? records : [] } } })
  })
  await phone.goto(testApp.address + '/#/pages/tabbar/guide')
  await phone.getByText(title(1), { exact: true }).waitFor()

  await phone.evaluate(async () => {
    const page = document.querySelector('.page:last-child .page-scroll')!
    // Each round jumps to the current bottom, then gives the app a frame to load and render more,
    // until the end marker appears.
    while (!page.textContent!.includes('没有更多了')) {
      page.scrollTop = page.scrollHeight
      await new Promise(requestAnimationFrame)
    }
  })
  await phone.getByText(title(1000), { exact: true }).waitFor()
  expect(await phone.locator('article').count()).toBeLessThan(40)

  await phone.evaluate(() => (document.querySelector('.page:last-child .page-scroll')!.scrollTop = 0))
  await phone.getByText(title(1), { exact: true }).waitFor()
})

test("a feed doesn't load further pages while its pictures are loading", async () => {
  const phone = await testApp.phone(1)
  let asked = 0
  phone.on('request', (request) => request.url().includes('home/homePage') && asked++)
  // Pictures arrive two seconds late, so the count below is taken while the articles are still
  // without them.
  await phone.route('**/seed/**', async (route) => {
    await new Promise((resolve) => setTimeout(resolve, 2000))
    await route.continue()
  })
  await phone.goto(testApp.address + '/#/pages-vq/tabbar/index')
  await phone.locator('.waterfall article').first().waitFor()
  expect(asked).toBe(1)
  await phone.context().close()
})
