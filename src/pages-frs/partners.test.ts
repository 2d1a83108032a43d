/*
 * Tests how bosses and entrepreneurs publish, pay for, renew, filter and delete their entries.
 * Many tests first change records in the backend's tables, mostly the time until which an entry is
 * paid, and then open the page anew so that it loads them. A second login checks what the backend
 * returns to a user, independently of the screen. Delayed or interrupted requests cover users who
 * act faster than the network.
 */
import { expect, test, vi } from 'vitest'
import type { Project } from 'contract/frs/projects'
import { currentPage, reLaunch, topOverlay } from '@/platform/navigation'
import { back, flush, openApp, otherUsers, screenText, tap, type, withoutNetwork } from '../../test/app'
import { withPicture } from '../../test/pictures'
import { idOf, recordOf, table } from '../../test/records'
import { pagesBack } from './components/leavePayment'

test('bosses see an offer after it was paid, which its owner can do later', async () => {
  await openApp('/pages-frs/entrepreneur/index', { as: 7 })
  await flush(400)
  const boss = await otherUsers().logIn(8)
  const search = { search: '小程序', page: 1, limit: 10 }
  // Uses nameOf before its declaration, which works because seen is first called after it.
  const seen = async () => (await boss.request('api/entrepreneur/page/entrepreneur', search)).data.list.map(nameOf)
  const nameOf = ({ username }: { username: string }) => username
  expect(await seen()).not.toContain('沈思齐')

  expect(screenText()).toMatch(/您的权益还有6天到期/)
  // Closes the reminder to renew, so that the list with the unpaid offer can be used.
  await tap('关闭')
  await tap('去支付')
  await flush(400)
  await tap('开心币支付')
  await tap('立即支付')
  await flush(1500)
  expect(currentPage().route).toBe('/pages-frs/entrepreneur/index')
  expect(screenText()).not.toContain('还未付费')
  // The same search that missed the offer before the payment must now find it.
  expect(await seen()).toContain('沈思齐')
})

test('the reminder to renew waits for its tab', async () => {
  // Opens the workspace on another tab than the list of entries, so no reminder may cover it yet.
  await openApp('/pages-frs/entrepreneur/index', { as: 7, query: { current: 2 } })
  await flush(400)
  expect(topOverlay()).toBeUndefined()
  await tap('信息列表')
  expect(topOverlay()).toBeDefined()
})

test('the reminder to renew names the request that ends next', async () => {
  await openApp('/pages/login/login', { as: 8 })
  const [ended, ending] = ['资金已经到位', '手里有朝阳区']
  // One request ended 40 days ago and the other ends in 5. The reminder must skip the ended one,
  // although its date is earlier.
  for (const [text, days] of [
    [ended, -40],
    [ending, 5],
  ] as const) {
    const id = idOf(8, 'business_needs', ({ needIntro }) => String(needIntro).startsWith(text))
    // Days become milliseconds: 5 days are 5 × 86,400,000 = 432,000,000 ms from now.
    table('business_needs').change(id, { paidUntil: Date.now() + days * 86_400_000 } as object)
  }
  await reLaunch('/pages-frs/boss/index')
  await flush(400)
  const reminder = document.querySelector('.renewal')!.textContent
  expect(reminder).toContain('5天到期')
  expect(reminder).toContain(ending)
})

test('while a transfer is checked, the list says what it is for', async () => {
  await openApp('/pages/login/login', { as: 7 })
  const founder = await otherUsers().logIn(7)
  const { list } = (await founder.request('GET api/entrepreneur/page', { page: 1, limit: 10 })).data
  for (const [index, { id: entrepreneurId }] of list.entries()) {
    // Index 0 is paid for one more day, so its transfer extends it. The others get 0, which counts
    // as unpaid, so theirs starts the display.
    table('business_publications').change(entrepreneurId, { paidUntil: index ? 0 : Date.now() + 86_400_000 } as object)
    const params = { dateChoice: '30天', entrepreneurId }
    const order = { money: '60', role: '0', type: '1', params }
    const { data: orderId } = await founder.request('vaxienterorder/createOrder', order)
    // Adds a waiting check for the order directly, instead of uploading a proof of the transfer.
    const review = { kind: 'transfer', about: orderId, state: 'waiting', record: { orderId, pictures: [] } }
    table('reviews').add({ ...review, personId: idOf(7, 'people') } as object as never)
  }
  await reLaunch('/pages-frs/entrepreneur/index')
  await flush(400)
  // The entry that is extended comes before the one that starts, in the order of the list.
  expect(screenText()).toMatch(/通过后延长展示.*通过后开始展示/s)
})

test('coming back from the payment changes the same request', async () => {
  await openApp('/pages-frs/boss/index', { as: 8 })
  await tap('发布新需求')
  await tap('发布')
  expect(screenText()).toContain('请选择行业')
  await tap('选择行业')
  await flush(400)
  await tap('科技互联网')
  await tap('人工智能')
  await tap('确定')
  await flush(400)
  await tap('TA的经验')
  await tap('确定')
  await tap('出谋')
  await type('请输入需求描述', '寻找懂养老的算法工程师')
  await tap('发布')
  await flush(400)
  // The value 2 is NEED from publishing.ts; in the query it is a string.
  expect(currentPage()).toMatchObject({ route: '/pages-frs/entrepreneur/pay', query: { businessType: '2' } })
  // Goes back without paying. By then the form should hold the id of the new request, as toPayment
  // sets it, so publishing again changes that request.
  await back()
  await type('请输入需求描述', '寻找懂老人的算法工程师')
  await tap('发布')
  await flush(400)
  const boss = await otherUsers().logIn(8)
  const needs = (await boss.request('GET vaxicompanyneed/list')).data
  // The pattern has one element and array lengths must match, so a second request would fail the
  // test. Only 出谋 was chosen, hence giveLive "1" and giveMoney "0"; without a payment, 0 days
  // remain.
  expect(needs.filter(({ needIntro }: { needIntro: string }) => needIntro.includes('算法'))).toMatchObject([
    { needIntro: '寻找懂老人的算法工程师', giveLive: '1', giveMoney: '0', remainingDays: 0 },
  ])
})

test('a form that is saved after the user has left it opens no other page', async () => {
  await openApp('/pages-frs/boss/enter', { as: 8, query: { lxtype: 'save' } })
  await flush(400)
  const { fetch } = globalThis
  const connection = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    const response = await fetch(...request)
    // Leaves the form after the backend has saved it, but before the page gets the response. The
    // page must then not open the next step.
    if (request[1]?.method === 'PUT') await back()
    return response
  })
  await tap('下一步')
  await flush(2000)
  connection.mockRestore()
  expect(currentPage().route).toBe('/pages/tabbar/home')
})

test('without a role, the user is asked to register, but not after a network error', async () => {
  await openApp('/pages-frs/tabbar/index', { as: 16, query: { tab: 'enterprise' } })
  await flush(800)
  await tap('北京明德实业有限公司')
  await tap('去入驻')
  await flush(400)
  await tap('我是老板')
  await flush(800)
  expect(screenText()).toContain('好项目，值得遇见好伙伴')
  // A network error says nothing about the user's identity check, so the request to complete it
  // may appear only after the second tap.
  await withoutNetwork(() => tap('立即申请'))
  expect(screenText()).not.toContain('您还未实名认证')
  await tap('立即申请')
  expect(screenText()).toContain('您还未实名认证')
})

test('a project is saved with the business plan that is still being uploaded', async () => {
  await openApp('/pages/login/login', { as: 1 })
  // Picks a project without a business plan, so that the address found at the end must come from
  // this upload.
  const project = recordOf(1, 'business_projects', ({ bpFileUrl }) => !bpFileUrl)
  await reLaunch('/pages-frs/entrepreneur/settled', { form: { id: project.id } as Project })
  await flush(400)
  const { fetch } = globalThis
  const connection = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    // Holds back the upload by 3 seconds. The form is submitted meanwhile and must wait for the
    // file; the 4000 ms below cover the delay.
    if (String(request[0]).includes('imageUploadUrl')) await new Promise((resolve) => setTimeout(resolve, 3000))
    return fetch(...request)
  })
  await withPicture(() => tap('上传PDF'), '%PDF-1.4', 'plan.pdf')
  await tap('提交')
  await flush(4000)
  connection.mockRestore()
  expect(recordOf(1, 'business_projects', ({ id }) => id === project.id).bpFileUrl).toMatch(/\.pdf$/)
})

test.each([
  { page: '/pages-frs/boss/index', as: 8, table: 'business_needs', text: '确认删除？' },
  { page: '/pages-frs/entrepreneur/index', as: 1, table: 'business_publications', text: '确认删除信息吗？' },
] as const)('$page: users read which paid days are lost before they delete an entry', async (entry) => {
  await openApp('/pages/login/login', { as: entry.as })
  const { id } = recordOf(entry.as, entry.table)
  // With 90 days left, the question before deleting must name exactly that number.
  table(entry.table).change(String(id), { paidUntil: Date.now() + 90 * 86_400_000 } as object)
  await reLaunch(entry.page)
  await flush(400)
  await tap('删除')
  // This notice may come first and is confirmed, so that the question about deleting can be read.
  if (screenText().includes('创业者身份失效')) await tap('确认')
  expect(screenText()).toContain(`${entry.text}剩余的90天也会失效`)
})

test('the filters of a list are restored', async () => {
  await openApp('/pages-frs/tabbar/index', { as: 1, query: { tab: 'enterprise' } })
  await flush(800)
  await tap('筛选')
  await flush(400)
  await tap('物流运输')
  await tap('冷链物流')
  await tap('确定')
  await flush(800)
  // The number after the dot counts the filters in use: one industry.
  expect(screenText()).toContain('筛选·1')
  expect(screenText()).toContain('深圳青禾物流有限公司')
  expect(screenText()).not.toContain('北京明德实业有限公司')

  // Adds a city to the industry, which raises the count to 2, then opens the filters again. 地区1
  // shows that the region has kept its one choice.
  for (const name of ['筛选·1', '地区', '江苏省', '无锡市', '确定', '筛选·2', '地区1']) {
    await tap(name)
    await flush(800)
  }
  // The chooser must open at the province of the chosen city, with the number of choices after its
  // name.
  expect(document.querySelector('.tree-chooser [aria-current=true]')!.textContent).toBe('江苏省1')
})

// The last route is the page being left. In the first list no workspace is open, so the page with
// tabs at index 0 is the target: 3 - 0 = 3. In the second, the workspace at index 1 is preferred
// to the tabs: 3 - 1 = 2.
test.each([
  [
    3,
    [
      '/pages-frs/tabbar/index',
      '/pages-frs/user/ruzhu',
      '/pages-frs/entrepreneur/dprelease',
      '/pages-frs/entrepreneur/pay',
    ],
  ],
  [
    2,
    [
      '/pages-frs/tabbar/index',
      '/pages-frs/boss/index',
      '/pages-frs/entrepreneur/pay',
      '/pages-frs/entrepreneur/pingzheng',
    ],
  ],
])('a payment closes %i pages', (pages, routes) => {
  expect(pagesBack(routes)).toBe(pages)
})
