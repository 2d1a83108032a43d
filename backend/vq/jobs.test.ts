/*
 * Tests what guests, job seekers and recruiters can see, change and buy, mostly by sending
 * requests as different users. States that requests can't reach quickly, such as a last day that
 * has passed, are written straight into the tables. Each test opens its own backends before it
 * starts, and their app is closed after it. User 3 is the recruiter in these tests, and the other
 * users stand for strangers, applicants or job seekers.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openBackends } from '../testing'
import { topPositions } from './placement'
import { positionCategoryNamed } from './position-categories'
import { positions } from './positions'
import { recruitingDays } from './resume-privacy'
import { resumes } from './resumes'

let backends: ReturnType<typeof openBackends>
// `void` makes the hook return undefined. Vitest would call a function returned from here as a
// cleanup.
beforeEach(() => void (backends = openBackends()))
afterEach(() => backends.app.close())

test('a closed position is only visible to its recruiter and applicants', async () => {
  const { id: zhiweiId, companyId } = positions.first({ postName: '客服专员' })!
  const names = async () =>
    (await backends.request('vqapp/CompanyPosition/searchByCompanyIdAll', { companyId })).data.map(
      ({ postName }: { postName: string }) => postName,
    )
  expect(await names()).toContain('客服专员')

  // Writes to the table directly, so the routes and their checks of the owner aren't involved.
  positions.change(zhiweiId, { status: 3 })
  expect(await names()).not.toContain('客服专员')
  const read = 'vqapp/CompanyPosition/zhiweixaingqing'
  // With status 3, the detail is refused to a guest and to user 2, who hasn't applied for this
  // position. User 3 can still read it as its recruiter.
  expect(await backends.request(read, { zhiweiId })).toMatchObject({ code: 500, msg: '该职位已停止招聘' })
  expect(await (await backends.logIn(2)).request(read, { zhiweiId })).toMatchObject({ code: 500 })
  expect(await (await backends.logIn(3)).request(read, { zhiweiId })).toMatchObject({ code: 0, data: { status: 3 } })

  // Another position of the same company. User 2 has applied for this one and may read it, though
  // the first one was refused, so the permission depends on the position and not on the company.
  const { id: appliedFor } = positions.first({ postName: '用户界面设计师', companyId })!
  positions.change(appliedFor, { status: 3 })
  const readApplied = async (user: number) => (await backends.logIn(user)).request(read, { zhiweiId: appliedFor })
  expect(await readApplied(2)).toMatchObject({ code: 0, data: { status: 3 } })
  expect(await readApplied(20)).toMatchObject({ code: 500 })
})

test("guests see a company's public data, but not the person behind it", async () => {
  const { companyId } = positions.first({ postName: '客服专员' })!
  const { data } = await backends.request('vqapp/Company/companyxiangqing', { companyId })
  // `[{}]` demands exactly one video, whatever its fields are.
  expect(data).toMatchObject({ fullName: '苏州禾木青科技有限公司', companyVideos: [{}] })
  // Checks the names of the fields, not their values, and ignores case. A new field such as
  // `legalPerson` would fail here even if it were empty.
  expect(Object.keys(data).filter((field) => /phone|person|legal|member/i.test(field))).toEqual([])
})

test('a position is shown in its city or nationwide, until its last day', async () => {
  const chen = await backends.logIn(3)
  const { map } = await chen.request('vqapp/store/selectByMid')
  const { id: companyId } = map.companyResult
  const fields = { postId: '101', salaryLow: -1, expRequire: '1-3年', minEducation: '大专', descr: '规划产品' }
  const { data: id } = await chen.request('vqapp/CompanyPosition/addZhiwei', {
    ...fields,
    settlementType: 2,
    address: '上海市',
  })
  // The route filters by status, so this gives undefined if the position isn't listed under the
  // given one, and `toMatchObject` then fails.
  const own = async (status: number) =>
    (await chen.request('vqapp/Company/selectAll', { companyId, status })).data.find(
      (row: { id: string }) => row.id === id,
    )
  // `address` is the city where the position is shown, which may differ from the city of the
  // company.
  expect(await own(2)).toMatchObject({ address: '上海市', companyPcity: '苏州市' })

  // Only `endsAt` changes, to a millisecond ago. That alone moves the position to status 3 in the
  // recruiter's list and closes it for guests.
  positions.change(id, { endsAt: Date.now() - 1 })
  expect(await own(3)).toMatchObject({ status: 3 })
  expect((await backends.request('vqapp/CompanyPosition/zhiweixaingqing', { zhiweiId: id })).msg).toBe(
    '该职位已停止招聘',
  )
  expect(await chen.request('vqapp/CompanyPosition/updateStatusById', { id, status: 2 })).toMatchObject({
    msg: expect.stringContaining('免费重新上架'),
  })

  const backwards = { settlementType: 1, startDate: '2099-01-02', endDate: '2099-01-01' }
  expect(await chen.request('vqapp/CompanyPosition/addZhiwei', { ...fields, ...backwards })).toMatchObject({
    msg: '结束日期不能早于起始日期',
  })
  const dates = { settlementType: 1, startDate: '2026-01-01', endDate: '2099-01-01' }
  const { data: pId } = await chen.request('vqapp/CompanyPosition/addZhiwei', { ...fields, ...dates })
  // The dates are accepted when the position is added, as they end in 2099. Moving `endsAt`
  // afterwards lets the time run out between adding and paying.
  positions.change(pId, { endsAt: Date.now() - 1 })
  const payment = { pId, payType: 1, paypassword: '202612' }
  expect(await chen.request('vqapp/CompanyPosition/zhiFOrderPositionr', payment)).toMatchObject({
    msg: '招聘时间已结束，请先编辑职位，选择新的日期',
  })
})

test('new dates open a position again after its last day, if it was paid', async () => {
  const { id, companyId } = positions.first({ postName: '前端工程师', settlementType: 1 })!
  const chen = await backends.logIn(3)
  const { data } = await chen.request('vqapp/CompanyPosition/zhiweixaingqing', { zhiweiId: id })
  // Sends back the detail as it was read and replaces only the dates, so that they alone decide
  // the result.
  const save = (dates: object) => chen.request('vqapp/CompanyPosition/updateZhiwei', { ...data, ...dates })
  const past = { startDate: '2026-01-01', endDate: '2026-01-02' }
  const next = { startDate: '2026-01-01', endDate: '2099-01-01' }
  // Sets a status with the last day already over, checks that past dates are refused and later
  // ones accepted, and returns the status that is stored afterwards.
  const statusAfter = async (status: 1 | 2 | 3) => {
    positions.change(id, { status, endsAt: Date.now() - 1 })
    expect(await save(past)).toMatchObject({ msg: '请选择年月' })
    expect(await save(next)).toMatchObject({ code: 0 })
    return positions.get(id)!.status
  }
  // New dates turn status 3 into 2, but leave 1 as it is: a position that still has to be paid
  // doesn't open just by being edited.
  expect(await statusAfter(3)).toBe(2)
  expect(await statusAfter(1)).toBe(1)
  expect(await statusAfter(2)).toBe(2)

  topPositions.add(id, 7)
  const pinned = async (): Promise<object[]> =>
    (await chen.request('vqapp/Company/selectAll', { companyId, status: 5 })).data
  expect(await pinned()).toContainEqual(expect.objectContaining({ id }))
  // The entry in `topPositions` stays. The changed status is enough to take the position off the
  // list of pinned ones.
  positions.change(id, { status: 3 })
  expect(await pinned()).not.toContainEqual(expect.objectContaining({ id }))
})

test('a paid position opens on its first day, which only its recruiter sees before', async () => {
  const { id: zhiweiId, companyId } = positions.first({ postName: '客服专员' })!
  // One hour ahead, so the first day hasn't come yet. The stored status isn't touched.
  positions.change(zhiweiId, { startsAt: Date.now() + 3600_000 })
  const chen = await backends.logIn(3)
  const read = 'vqapp/CompanyPosition/zhiweixaingqing'
  const listed = async (status: number): Promise<object[]> =>
    (await chen.request('vqapp/Company/selectAll', { companyId, status })).data
  // The same record has two statuses: its recruiter reads 1 here, while the guest at the end of
  // the test reads 2. The recruiter's list follows the first, so filter 2 leaves the position out.
  expect(await chen.request(read, { zhiweiId })).toMatchObject({ data: { status: 1 } })
  expect(await listed(0)).toContainEqual(expect.objectContaining({ id: zhiweiId, status: 1 }))
  expect(await listed(2)).not.toContainEqual(expect.objectContaining({ id: zhiweiId }))
  expect(await backends.request(read, { zhiweiId })).toMatchObject({ data: { status: 2 } })
})

test('data of a company or job seeker can only be changed and paid for by their owner', async () => {
  const [chen, lin, su, luo] = [
    await backends.logIn(3),
    await backends.logIn(1),
    await backends.logIn(2),
    await backends.logIn(20),
  ]
  const { map } = await chen.request('vqapp/store/selectByMid')
  const { id: companyId } = map.companyResult
  const { id } = positions.first({ postName: '客服专员' })!
  // The order belongs to the recruiter, so that another user can try to pay for it below.
  const order = (await chen.request('vqapp/zgorder/createZgOrder', { pId: '101', plId: '7' })).data.orderId
  const [entry] = (await su.request('vqapp/vitae/getVitaeJobExperienceList')).data
  const { id: vitaeId } = (await su.request('vqapp/vitae/getVitaeAdminInfo')).data
  const pay = { payType: 1, paypassword: '202612' }
  // Rows without a third element are sent by `lin`. The two `vitae` rows are sent by `luo`,
  // because their records belong to `su`.
  const refused: [path: string, data: object, by?: typeof lin][] = [
    ['Company/updategongsi', { ...map.companyResult, fullName: '别人' }],
    ['CompanyPosition/updateStatusById', { id, status: 3 }],
    ['CompanyPosition/updateZhiwei', { id }],
    ['CompanyPosition/delZhiwei', { id }],
    ['CompanyPosition/zhiFOrderPositionr', { pId: id, ...pay }],
    ['enterOrder/createOrder', { type: '3', role: '1', params: { zwId: id, days: '1' } }],
    ['zgorder/zhiFuZsOrder', { outTradeNo: order, ...pay }],
    ['vitae/saveVitaeJobExperience', entry, luo],
    ['vitae/saveVitaeAdminInfo', { id: vitaeId, myInfo: '别人' }, luo],
  ]
  // The path is compared together with the reply, so that a failure shows which request got
  // through. Any code but 0 counts as a refusal.
  for (const [path, data, by = lin] of refused)
    expect([path, await by.request('vqapp/' + path, data)]).toEqual([path, expect.not.objectContaining({ code: 0 })])
  // Reading the list of someone else's company gives no rows, even with the filter that shows the
  // recruiter everything.
  expect((await lin.request('vqapp/Company/selectAll', { companyId, status: 0 })).data).toEqual([])
})

test('access to job seekers is only sold if it shows more than applicants and those who want no job', async () => {
  const chen = await backends.logIn(3)
  const talents = (postId: string) => chen.request('vqapp/vitae/getVitaeList', { postId })
  const order = (pId: string) => chen.request('vqapp/zgorder/createZgOrder', { pId, plId: '90' })
  // Nobody looks for a job in this category, so the list is empty instead of asking for a
  // purchase, and no order can be placed.
  const { id: nobody } = positionCategoryNamed('绘本老师')
  expect(await talents(nobody)).toMatchObject({ code: 0, data: [] })
  expect(await order(nobody)).toMatchObject({ msg: '该职位暂时没有求职者，无需购买' })

  const { id: some } = positionCategoryNamed('前端工程师')
  // Takes away the access that the recruiter already has, as the list would otherwise not ask for
  // a purchase.
  recruitingDays.remove({ postId: some })
  expect(await talents(some)).toMatchObject({ msg: '请先购买招工天数' })
  expect(await order(some)).toMatchObject({ code: 0 })
  const { id: shao, state } = resumes.first({ name: '邵俊杰' })!
  // Two ways to want no job: first a state that says so, then no intentions at all. The second
  // change restores the state, so that each reason is tested on its own.
  for (const changes of [{ state: '在职-暂不考虑' }, { state, intentions: [] }]) {
    resumes.change(shao, changes)
    // The one who is left can be seen without paying. A purchase would show nobody else, so the
    // order is refused.
    expect(await talents(some)).toMatchObject({ code: 0, data: [{ name: '罗一鸣' }] })
    expect(await order(some)).toMatchObject({ code: 500 })
  }
})

test('recruiters see job seekers first who can start soon', async () => {
  const chen = await backends.logIn(3)
  const { postId } = positions.first({ postName: '前端工程师' })!
  const names = async () =>
    (await chen.request('vqapp/vitae/getVitaeList', { postId })).data.map(({ name }: { name: string }) => name)
  // Each of the two comes last once, which a fixed order, such as by name or age of the record,
  // couldn't achieve.
  for (const last of ['罗一鸣', '邵俊杰']) {
    for (const { id, name } of resumes.find({}))
      resumes.change(id, { state: name === last ? '在职-考虑机会' : '在职-月内到岗' })
    expect((await names()).at(-1)).toBe(last)
  }
})

test('paid access to job seekers stays open after the position has closed', async () => {
  const chen = await backends.logIn(3)
  const categories = async () => (await chen.request('vqapp/jobExpect/getPullPostTypeList')).data
  const { id, postId, postName } = positions.first({ postName: '前端工程师' })!
  positions.change(id, { status: 3 })
  expect(await categories()).toContainEqual({ id: postId, name: postName })
  // Ends the paid days a millisecond ago. Only now does the category disappear, whereas closing
  // the position left it in the list.
  recruitingDays.change(recruitingDays.first({ postId })!.id, { until: Date.now() - 1 })
  expect(await categories()).not.toContainEqual({ id: postId, name: postName })
})

test('pinned positions come first in the recommended ones, and all others follow once', async () => {
  // Takes the oldest position of this name, as the newest come first.
  const { id } = positions.find({ postName: '客服专员' }, { newest: true }).at(-1)!
  topPositions.add(id, 1)
  const load = async (pageNum: number): Promise<{ id: string }[]> =>
    (await backends.request('vqapp/CompanyPosition/selectsuoyouzhiwei', { fangshi: 1, pageNum, pageSize: 10 })).data
  // Seven pages of ten rows hold up to 70 positions. With more in the table, the comparison with
  // all of them below would fail, and more pages would be needed here.
  const pages = await Promise.all([1, 2, 3, 4, 5, 6, 7].map(load))
  const ids = pages.flat().map((row) => row.id)
  const top = topPositions.running()
  // Both sides are sorted, so the order among the pinned positions isn't tested, only that they
  // fill the first places.
  expect(ids.slice(0, top.length).toSorted()).toEqual(top.toSorted())
  // Sorting keeps duplicates, so a row that is repeated or skipped between two pages makes the
  // lists differ.
  expect(ids.toSorted()).toEqual(
    positions
      .find({})
      .map((position) => position.id)
      .toSorted(),
  )
})
