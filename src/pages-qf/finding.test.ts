/*
 * Runs whole pages of the app against a test backend: finding doctors, articles, the health
 * archive and registration. The tests open a page as a numbered user, act on the texts on screen
 * and check what is shown. `flush` lets time pass for requests and transitions.
 * `otherUsers().logIn` stands for another person or phone, whose requests change data without the
 * open page noticing. In those tests the order is essential: the page loads, the other phone
 * changes the data, and only then does the page go on.
 */
import { DRAFT, PUBLISHED } from 'records/zvra/articles'
import { expect, test, vi } from 'vitest'
import { currentPage, navigateTo, pageStack } from '@/platform/navigation'
import { userIdIn } from '../../backend/shared/request/people'
import {
  back,
  flush,
  openApp,
  otherUsers,
  screenText,
  tap,
  type,
  withOtherFormats,
  withoutNetwork,
  withServerErrors,
} from '../../test/app'
import { recordOf, table } from '../../test/records'

test('a doctor is found by department, followed and unfollowed', async () => {
  await openApp('/pages-qf/tabbar/index', { as: 2 })
  await flush(600)
  await tap('眼科')
  // Earlier pages can still be in the document, so only the last `.home` is searched.
  const cards = [...[...document.querySelectorAll('.home')].at(-1)!.querySelectorAll('.doctor-card h3')]
  // Compares the whole list, so a doctor from another department would fail the test as well.
  expect(cards.map(({ textContent }) => textContent)).toEqual([expect.stringContaining('尹光宇')])
  await tap('尹光宇')
  await flush(600)
  // After the failure the button must still say 关注, or the next tap wouldn't find it.
  await withoutNetwork(() => tap('关注'))
  expect(screenText()).toContain('网络异常，请重试')
  await tap('关注')
  expect(screenText()).toContain('已关注')

  await openApp('/pages-qf/home/wodeyisheng', { as: 2 })
  await tap('尹光宇')
  await flush(600)
  await tap('已关注')
  await tap('确定')
  // The list below was loaded while the doctor was still followed, so it must be up to date again
  // after going back.
  await back()
  expect(screenText()).toContain('暂无关注的医生')
})

test('the search history is kept, and a city alone selects no department', async () => {
  await openApp('/pages-qf/home/search', { as: 2 })
  await type('输入疾病、科室搜索', '高血压')
  await tap('搜索')
  expect(screenText()).toContain('顾怀仁')
  await tap('全国')
  await tap('苏州市')
  // These are the unchanged texts of two filters side by side. A selected department would replace
  // 科室 with its name.
  expect(screenText()).toContain('科室疾病')
  expect(screenText()).toContain('潘桂英')
  await tap('取消')
  await back()
  // The search page was closed before, so the history has to come from outside its state.
  await openApp('/pages-qf/home/search', { as: 2 })
  expect(screenText()).toContain('历史搜索')
  await tap('高血压')
  expect(screenText()).toContain('顾怀仁')
})

test('folk doctors are shown again after an illness is removed', async () => {
  await openApp('/pages-qf/searchdoctor/folk', { as: 2 })
  await flush(600)
  await tap('疾病')
  await tap('高血压')
  await flush(600)
  expect(screenText()).toContain('暂无内容')
  // The first tap opens the panel of the chosen illness, the second clears the choice.
  await tap('高血压')
  await tap('高血压')
  await flush(600)
  expect(screenText()).toContain('石根生')
})

test('an article that its author has deleted disappears from the list', async () => {
  const author = await otherUsers().logIn(10)
  const article = { title: '饭后站一站', content: '慢慢来', image: '', category2Id: '101' }
  await author.request('POST zvra/article', { ...article, status: PUBLISHED })
  await openApp('/pages-qf/home/article', { as: 2, query: { dictTypeId: '2051932054744068097', name: '医疗小常识' } })
  await flush(600)
  // Opening the article leaves the list below it with the old row, which has to go after the
  // deletion.
  await tap('饭后站一站')
  await flush(600)
  // Takes the first of the author's published articles, which must be the new one.
  const [{ id }] = (await author.request('GET zvra/article/page', { status: PUBLISHED })).data.list
  await author.request('DELETE zvra/article', [id])
  await back()
  await flush(600)
  expect(screenText()).not.toContain('饭后站一站')
})

test('an article survives a network error, is saved as a draft, and published from there', async () => {
  await openApp('/pages-qf/doctor/articleList', { as: 10 })
  await tap('写文章')
  await flush(600)
  // The `<` must survive as plain text, since the title is searched for on later pages.
  await type('请输入', '血压<140，就算好吗')
  // The line break must lead to two paragraphs in the published article, which are compared at the
  // end.
  await type('上传图片再添加一个适当的标题，你的文章会更容易被推荐哦~', '先量一周。\n再谈用药。')
  await flush(1000)
  // Merely waiting with an incomplete form must not bring up the message; trying to publish does.
  expect(screenText()).not.toContain('请选择分类')
  await tap('发布')
  expect(screenText()).toContain('请选择分类')
  await tap('文章分类')
  await tap('食疗养生')
  await tap('三高饮食')
  await tap('确定')
  // Nothing is typed again after this failure, so the second save only works if the page has kept
  // its contents.
  await withoutNetwork(() => tap('存草稿'))
  expect(screenText()).toContain('网络异常，请重试')
  await tap('存草稿')
  await flush(2000)
  expect(screenText()).not.toContain('血压<140')
  await tap('草稿箱')
  await flush(600)
  await tap('血压<140，就算好吗')
  await flush(600)
  await tap('编辑')
  await flush(600)
  await tap('发布')
  await flush(2000)
  // Publishing removes the article from the drafts, and the list below must then contain it.
  expect(screenText()).toContain('暂无文章')
  await back()
  await tap('血压<140，就算好吗')
  await flush(600)
  const lines = [...document.querySelectorAll('.rich-viewer p')].map(({ textContent }) => textContent)
  expect(lines).toEqual(['先量一周。', '再谈用药。'])
  await tap('更多')
  await tap('删除')
  await tap('确认')
  expect(screenText()).not.toContain('血压<140')
})

test.each([
  '/pages-qf/tabbar/index',
  '/pages-qf/tabbar/index?tab=my',
  '/pages-qf/searchdoctor/details?userId=1',
  '/pages-qf/home/shoucang',
  '/pages-qf/home/articleDetails?id=1',
])("%s shows an error if it can't be loaded, and offers no link that may be wrong", async (page) => {
  for (const withFailure of [withServerErrors, withoutNetwork]) {
    // Logs in while requests still work, so that only the loading of the tested page fails.
    await openApp('/pages/login/login', { as: 1 })
    await withFailure(async () => {
      await openApp(page)
      await flush(1000)
      expect(screenText()).toMatch(/加载失败|系统异常/)
      // A failure must not look like an empty list (暂无), a user who is logged out (请登录) or a
      // doctor who can be consulted (去咨询).
      expect(screenText()).not.toMatch(/暂无|请登录|去咨询/)
    })
  }
})

test("a doctor who taps twice on a slow connection isn't sent to the registration", async () => {
  await openApp('/pages-qf/tabbar/index', { as: 1 })
  // The tab is opened without a network, so the page lacks the data it would have loaded when the
  // banner is clicked.
  await withoutNetwork(() => tap('我的'))
  // Keeps the real function for the mock to call. Reading `globalThis.fetch` inside the mock would
  // call the mock again.
  const { fetch } = globalThis
  const fetchMock = vi.spyOn(globalThis, 'fetch').mockImplementation(async (...request) => {
    await new Promise((resolve) => setTimeout(resolve, 1000))
    return fetch(...request)
  })
  const doctor = document.querySelector<HTMLElement>('.roles .picture-banner')!
  doctor.click()
  // 700 ms is shorter than the delay of 1000 ms, so the second click comes while the first one's
  // request is still under way.
  await flush(700)
  doctor.click()
  await flush(2000)
  fetchMock.mockRestore()
  // Checks the whole stack, as the registration could also lie below the current page.
  expect(pageStack().map(({ route }) => route)).not.toContain('/pages-qf/doctor/ruzhu')
  expect(currentPage().route).toBe('/pages-qf/doctor/yisheng')
})

test('a doctor without a fee offers no consultation, also if the backend leaves the fee out', async () => {
  await openApp('/pages/tabbar/my', { as: 2 })
  const { id, personId } = recordOf(9, 'providers')
  // Changes the backend's table directly. `as never` gets the missing fee past the type check.
  table('providers').change(String(id), { consultFee: undefined } as never)
  // The page expects the id of a user, so it is derived from the provider's `personId` and not
  // from the provider's `id`.
  const query = { userId: userIdIn('zvra', String(personId)) }
  await withOtherFormats(() => openApp('/pages-qf/searchdoctor/details', { query }))
  // Shows that the page has loaded. Without this, the absence of 去咨询 would prove nothing.
  expect(screenText()).toContain('专业擅长')
  expect(screenText()).not.toContain('去咨询')
})

test('a draft that was published on another phone stays published', async () => {
  await openApp('/pages/tabbar/my', { as: 10 })
  const phone = await otherUsers().logIn(10)
  const article = { title: '晚饭后走一走', content: '慢慢走', image: '', category2Id: '101' }
  await phone.request('POST zvra/article', { ...article, status: DRAFT })
  const [{ id }] = (await phone.request('GET zvra/article/page', { status: DRAFT })).data.list
  // The page loads the article while it is still a draft, so its status is outdated after the next
  // request.
  await openApp('/pages-qf/doctor/articleFabu', { query: { id } })
  await phone.request('PUT zvra/article', { ...article, id, status: PUBLISHED })
  await tap('存草稿')
  expect(screenText()).toContain('已在别处发布')
  // Compared as numbers, so it doesn't matter whether the status arrives as text.
  expect(Number((await phone.request(`GET zvra/article/${id}`)).data.status)).toBe(Number(PUBLISHED))
})

test('an allergy that was added on another phone stays in the health archive', async () => {
  await openApp('/pages/tabbar/home', { as: 2 })
  const phone = await otherUsers().logIn(2)
  const person = { name: '苏明', sex: 1, birthDate: '1962-05-03T00:00:00' }
  await phone.request('zvra/healthRecord/save', person)
  const { records } = (await phone.request('zvra/healthRecord/list')).data
  const { id } = records.find(({ name }: { name: string }) => name === person.name)
  await navigateTo('/pages-qf/healthfile/createArchive', { id })
  await flush(600)
  // The open page doesn't know about this allergy. Saving must keep it, as the user only enters a
  // phone number.
  await phone.request('zvra/healthRecord/update', { ...person, id, drugAllergy: ['1'] })
  await type('请填写手机号', '13800000009')
  await tap('保存')
  await flush(2000)
  const { data } = await phone.request(`zvra/healthRecord/detail/${id}`)
  // Both changes must be in the record: the allergy from the other phone and the number from this
  // page.
  expect(data).toMatchObject({ drugAllergy: ['1'], mobile: '13800000009' })

  // The allergies were changed on another phone, so the user is asked before they are replaced.
  const { data: drugs } = await phone.request('GET sys/dict/data/list', { dictTypeId: '2652198132416512127' })
  // Opens the archive again, so that the page starts from the merged record.
  await navigateTo('/pages-qf/healthfile/createArchive', { id })
  await flush(600)
  // Now both sides change the same field, so the changes can't simply be merged.
  await phone.request('zvra/healthRecord/update', { ...person, id, drugAllergy: [drugs[0].id, drugs[3].id] })
  await tap('造影剂')
  await tap('保存')
  await flush()
  expect(screenText()).toMatch(/已有修改药物过敏 青霉素类、解热镇痛药\s+要换成/)
  await tap('返回修改')
})

test('a refused blood pressure is kept when going back, and its pulse is not a measured heart rate', async () => {
  await openApp('/pages/tabbar/home', { as: 3 })
  const phone = await otherUsers().logIn(3)
  await phone.request('zvra/healthRecord/save', { name: '陈父', sex: 1, birthDate: '1962-05-03T00:00:00' })
  // Reads the tiles anew on each call. Their order is weight, blood sugar, blood pressure, heart
  // rate.
  const metrics = () => [...document.querySelectorAll('.metrics b')].map(({ textContent }) => textContent)
  await navigateTo('/pages-qf/healthfile/healthArchive')
  await flush(600)
  const people = [...document.querySelectorAll<HTMLElement>('.people button')]
  people.find(({ textContent }) => textContent!.includes('陈父'))!.click()
  await flush()
  expect(metrics()).toEqual(['--', '--', '--', '--'])
  document.querySelectorAll<HTMLElement>('.metrics button')[2].click()
  await flush(600)
  await tap('录入')
  await flush(600)
  // The two values are in the wrong order, 80 over 120, so saving is refused.
  await type('收缩压（mmHg）', '80')
  await type('舒张压（mmHg）', '120')
  await type('心率（次/分钟）', '71')
  await tap('保存')
  expect(screenText()).toContain('收缩压应高于舒张压')
  await back()
  // Staying on the page must keep the input: the heart rate of 71 isn't typed again.
  await tap('继续填写')
  await type('收缩压（mmHg）', '120')
  await type('舒张压（mmHg）', '80')
  await tap('保存')
  await flush(2000)
  await back()
  // The last tile stays empty although 71 was saved with the blood pressure.
  expect(metrics()).toEqual(['--', '--', '120/80', '--'])
})

test('departments that were changed on two phones are reported', async () => {
  await openApp('/pages-qf/doctor/yishengRegister', { as: 9, query: { type: 'edit' } })
  const phone = await otherUsers().logIn(9)
  const { data } = await phone.request('GET zvra/doctor/detail')
  // Removes an illness on the other phone while the page still holds the earlier choice.
  data.zvraKeshiDTO[0].sonList[0].jibingList.pop()
  await phone.request('PUT zvra/doctor/detail', { ...data, sex: '1' })
  await tap('选择科室')
  await tap('高血压')
  await tap('确定')
  await tap('确认修改')
  // Both changes concern the departments, so the page asks before it replaces those saved by the
  // other phone.
  expect(screenText()).toMatch(/已有修改选择科室 心血管内科\s+要换成/)
})
