/*
 * Runs the résumé, blocked-company and job-search routes against the seeded data, with job seekers
 * and recruiters logged in side by side. Most checks change something on one side, such as a
 * block, a privacy setting, a company's name or its introduction, and then read the résumé as a
 * recruiter to see whether access has changed. The tests use one `backends` object and the same
 * tables, so several of them undo their blocks, settings and companies at the end. Running steps
 * in another order changes what the later ones find.
 */
import type { BlockedCompany } from 'contract/vq/privacy'
import { expect, test, vi } from 'vitest'
import { seededPerson } from '../seed/people'
import { oneOf } from '../shared/store'
import { openBackends } from '../testing'
import { companies, ENTERPRISE, withName } from './companies'
import { positionCategoryNamed } from './position-categories'
import { recruitingDays } from './resume-privacy'

const backends = openBackends()

type Member = Awaited<ReturnType<typeof backends.logIn>>
/**
 * Keeps the rows whole, because `unblockAll` sends each one back as the body of its delete
 * request.
 */
const blockedRows = async ({ request }: Member) =>
  (await request('vqapp/vitae/searchDullCompanyList')).data as BlockedCompany[]
const blockedBy = async (seeker: Member) => (await blockedRows(seeker)).map(({ companyName }) => companyName)
/** Adds recruiting days for a position, so that the users can open the résumés of job seekers who want it. */
function addDays(postName: string, ...recruiters: number[]) {
  const { id: postId } = positionCategoryNamed(postName)
  // The numbers are positions in the seed, the same ones that `logIn` takes.
  for (const position of recruiters)
    recruitingDays.add({ personId: seededPerson(position).id, postId, until: Date.now() })
}
async function unblockAll(seeker: Member) {
  for (const row of await blockedRows(seeker)) await seeker.request('vqapp/vitae/delDullCompanys', row)
}

test('a résumé is only visible to allowed recruiters, without phone number and attachment', async () => {
  const [su, chen] = [await backends.logIn(2), await backends.logIn(3)]
  const { data: own } = await su.request('vqapp/vitae/getVitaeAdminInfo')
  expect(own).toMatchObject({ phone: '13800000002', memberPhone: '13800000002' })
  // A function instead of a stored answer, so that each call fetches the résumé again and shows
  // the settings changed in between.
  const read = () => chen.request('vqapp/vitae/getVitaeInfo', { vitaeId: own.id })
  const { vitaeAdminInfo } = (await read()).data
  expect(vitaeAdminInfo.name).toBe('苏婉清')
  // Looks at field names, so a `phone` field would fail even if it were empty. The next check
  // searches the whole answer for the number, in case it turns up under another name or outside
  // `vitaeAdminInfo`.
  expect(Object.keys(vitaeAdminInfo).filter((field) => /phone|wx|annex|card|birth/i.test(field))).toEqual([])
  expect(JSON.stringify(await read())).not.toContain('13800000002')

  const job = { companyName: '晴川互动', positionName: '设计师', jobContent: '界面' }
  // The end is one year before the start, and the message must name the dates as the reason.
  const backwards = { ...job, startTime: '2021-04', endTime: '2020-04' }
  expect(await su.request('vqapp/vitae/saveVitaeJobExperience', backwards)).toMatchObject({
    msg: '结束日期不能早于起始日期',
  })

  const set = (data: object) => su.request('vqapp/vitae/setPrivacyHome', data)
  await set({ isShowName: false })
  // Recruiters now get the surname with a form of address, 苏女士, in place of the full name 苏婉清.
  expect((await read()).data.vitaeAdminInfo.name).toBe('苏女士')
  expect((await su.request('vqapp/vitae/privacyHome')).data).toMatchObject({ isShowName: false, isPrivate: false })
  // The id belongs to the résumé of `su`, so the request from `chen` must fail. Any code other
  // than 0 passes.
  const foreign = { id: own.id, name: '别人' }
  expect(await chen.request('vqapp/vitae/saveVitaeAdminInfo', foreign)).not.toMatchObject({ code: 0 })
  // Puts the clock one hour ahead. Only `Date` is faked, since requests may wait on real timers
  // and would hang if those stood still.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 3600_000 })
  expect(await su.request('vqapp/vitae/saveVitaeAdminInfo', { name: '重新填写' })).not.toMatchObject({ code: 0 })
  // Must come before the next login, or the rest of the test would run on the shifted clock.
  vi.useRealTimers()

  // User 20 is a job seeker who has written to this recruiter.
  const luo = await backends.logIn(20)
  const { data: other } = await luo.request('vqapp/vitae/getVitaeAdminInfo')
  const readOther = () => chen.request('vqapp/vitae/getVitaeInfo', { vitaeId: other.id })
  expect(await readOther()).toMatchObject({ code: 0 })
  // The search result goes unchanged into the blocking request, so both routes have to agree on
  // its shape.
  const { data: found } = await luo.request('vqapp/vitae/searchCompanyList', { companyStr: '禾木' })
  await luo.request('vqapp/vitae/addDullCompanys', found)
  // A private résumé gives the same message further down, so the recruiter can't tell from it that
  // they are blocked.
  expect(await readOther()).toMatchObject({ msg: '该简历已隐藏或不存在' })
  // A block works in both directions: the seeker no longer finds the company's positions either.
  // The names are joined into one string so that `toContain` matches a part of a company name,
  // where an array would need an equal element.
  const jobs = async () => {
    const search = { pageNum: 1, pageSize: 100, fangshi: 3, expRequire: [] }
    const { data } = await luo.request('vqapp/CompanyPosition/selectsuoyouzhiwei', search)
    return data.map(({ gongsiName }: { gongsiName: string }) => gongsiName).join()
  }
  expect(await jobs()).not.toContain('禾木')
  await unblockAll(luo)
  // Shows that the name was missing because of the block and not because the search never finds
  // it.
  expect(await jobs()).toContain('禾木')
  // A recruiter who got a message keeps access; others only while the résumé is public.
  const lin = await backends.logIn(1)
  addDays('前端工程师', 1)
  const readByLin = () => lin.request('vqapp/vitae/getVitaeInfo', { vitaeId: other.id })
  expect(await readByLin()).toMatchObject({ code: 0 })
  // Opens a conversation as `from` and connects to its socket with that user's id and token, so
  // whatever goes through `send` counts as written by `from`. The types say in which roles the two
  // take part.
  const open = async (from: typeof lin, to: typeof lin, fromType: number, toType: number) => {
    const participants = { fromType, toType, toMemberId: to.map.vqappUserId, operationId: '' }
    const { sessionId } = (await from.request('vqapp/chat/getSession', participants)).data
    const path = `vaxi-api/vqapp/websocket/chatLog/${from.map.vqappUserId}/${sessionId}`
    return { sessionId, send: backends.open(path, from.token).send }
  }
  const { sessionId, send } = await open(lin, luo, 3, 5)
  send({ content: '您好，在看机会吗？' })
  // Takes away the access that `lin` has through recruiting days, while `chen` keeps theirs
  // through the message from this job seeker.
  await luo.request('vqapp/vitae/setPrivacyHome', { isPrivate: true })
  expect(await readOther()).toMatchObject({ code: 0 })
  expect(await readByLin()).toMatchObject({ msg: '该简历已隐藏或不存在' })
  // A conversation gives no access if the recruiter has started it or if it is about something else.
  const about = await lin.request('vqapp/chat/getChatOperationInfo', { sessionId })
  expect(about).toMatchObject({ code: 0, data: expect.not.objectContaining({ vitaeId: other.id }) })
  // This time the job seeker writes first, but to `lin` in role 4 instead of as a recruiter, and
  // about a broken air conditioner. Such a message must not open the résumé.
  const asCustomer = await open(luo, lin, 5, 4)
  asCustomer.send({ content: '空调不制冷' })
  expect(await readByLin()).toMatchObject({ msg: '该简历已隐藏或不存在' })
})

test("a new résumé doesn't tell recruiters that its owner has left a job", async () => {
  const { request } = await backends.logIn(16)
  expect(await request('vqapp/vitae/saveVitaeAdminInfo', { name: '林晓' })).toMatchObject({ code: 0 })
  // The request held only a name, so the state has to stay empty instead of taking a default that
  // recruiters could read as news about the job.
  expect((await request('vqapp/vitae/getVitaeAdminInfo')).data.state).toBe('')
})

test('a blocked name is valid for all recruiters who have had it, in any spelling', async () => {
  const [luo, mover, colleague] = [await backends.logIn(20), await backends.logIn(6), await backends.logIn(7)]
  const { id: vitaeId } = (await luo.request('vqapp/vitae/getVitaeAdminInfo')).data
  // The first test leaves this résumé private, which would keep both recruiters out whatever is
  // blocked.
  await luo.request('vqapp/vitae/setPrivacyHome', { isPrivate: false })
  const readAs = async ({ request }: typeof luo) => (await request('vqapp/vitae/getVitaeInfo', { vitaeId })).code
  const add = (position: number, fullName: string) => {
    // Copies a complete seeded company without its id, so that the new row differs only in its id,
    // owner and name.
    const { id: _id, ...company } = companies.first({ personId: seededPerson(3).id, businessType: ENTERPRISE })!
    return companies.add({ ...company, personId: seededPerson(position).id, fullName, names: withName([], fullName) })
  }
  addDays('前端工程师', 6, 7)
  const { id } = add(6, '苏州禾木青科技有限公司')
  // Access before the block, without which the 500 below would prove nothing.
  expect(await readAs(mover)).toBe(0)
  const { data: found } = await luo.request('vqapp/vitae/searchCompanyList', { companyStr: '禾木' })
  await luo.request('vqapp/vitae/addDullCompanys', found)
  expect(await blockedBy(luo)).toEqual(['苏州禾木青科技有限公司'])
  expect(await readAs(mover)).toBe(500)

  const fullName = '新名（苏州）有限公司'
  // Changes the row directly but keeps the former names in `names`, as the route for editing a
  // company does. The block on the old name still reaches the renamed company through them.
  companies.change(id, { fullName, names: withName(companies.get(id)!.names, fullName) })
  // The same name as the mover's new one, except that it has ASCII brackets instead of full-width
  // ones.
  const { id: companyId } = add(7, '新名(苏州)有限公司')
  expect(await blockedBy(luo)).toEqual(['苏州禾木青科技有限公司（现为新名（苏州）有限公司）'])
  // The colleague's company has never had the blocked name, so sharing the mover's new name
  // doesn't lock it out.
  expect([await readAs(mover), await readAs(colleague)]).toEqual([500, 0])
  await unblockAll(luo)
  expect(await readAs(mover)).toBe(0)
  // Blocks the colleague's company by id. The mover is refused as well, because the two names
  // differ only in their brackets.
  await luo.request('vqapp/vitae/addDullCompanys', { list: [{ companyId }] })
  expect([await readAs(mover), await readAs(colleague)]).toEqual([500, 500])
  await unblockAll(luo)
  // Takes both added companies out of the table that the other tests use too.
  companies.remove({ id: oneOf([id, companyId]) })
})

test('a recruiter of a blocked company gets no access by renaming it', async () => {
  const [su, chen, lin] = [await backends.logIn(2), await backends.logIn(3), await backends.logIn(1)]
  const { id: vitaeId } = (await su.request('vqapp/vitae/getVitaeAdminInfo')).data
  addDays('视觉设计师', 1)
  // Returns the recruiter's own view of the company. It is sent back whole when renaming, as the
  // form is refused without fields such as the licence or the introduction.
  const companyOf = async ({ request }: typeof lin) => (await request('vqapp/store/selectByMid')).map.companyResult
  const own = await companyOf(lin)
  const { id: companyId, fullName } = await companyOf(chen)
  const readAs = async (name: string) => {
    expect(await lin.request('vqapp/Company/updategongsi', { ...own, fullName: name })).toMatchObject({ code: 0 })
    return (await lin.request('vqapp/vitae/getVitaeInfo', { vitaeId })).code
  }
  // Before the block, bearing the name of the other company does no harm.
  expect(await readAs(fullName)).toBe(0)
  await su.request('vqapp/vitae/addDullCompanys', { list: [{ companyId }] })
  // The calls run from left to right: first `lin` takes the blocked name, then goes back to the
  // old one. The second 500 shows that a name once used still counts.
  expect([await readAs(fullName), await readAs(own.fullName)]).toEqual([500, 500])
  await unblockAll(su)
  // Lifting the block is enough to restore access, and the company ends the test under its own
  // name.
  expect(await readAs(own.fullName)).toBe(0)
})

test('an employer that trains its own staff is no training company', async () => {
  const [su, lin] = [await backends.logIn(2), await backends.logIn(1)]
  const { id: vitaeId } = (await su.request('vqapp/vitae/getVitaeAdminInfo')).data
  addDays('视觉设计师', 1)
  await su.request('vqapp/vitae/setPrivacyHome', { isNoTraining: true, isPrivate: false })
  // The introduction is kept to be put back at the end, since the test overwrites it twice.
  const { id, companyIntro } = companies.first({ personId: seededPerson(1).id, businessType: ENTERPRISE })!
  const readAfter = async (intro: string) => {
    companies.change(id, { companyIntro: intro })
    return (await lin.request('vqapp/vitae/getVitaeInfo', { vitaeId })).code
  }
  // Training appears here only as a benefit for employees, so the company may read the résumé. The
  // next text also offers paid training but names English courses as the main business, and is
  // refused.
  expect(await readAfter('五险一金，带薪岗前培训，入职技能培训由老师傅带。')).toBe(0)
  expect(await readAfter('提供带薪培训。主营成人英语培训。')).toBe(500)
  companies.change(id, { companyIntro })
  await su.request('vqapp/vitae/setPrivacyHome', { isNoTraining: false })
})

test('positions can be filtered, and nationwide ones are found after the payment', async () => {
  const lin = await backends.logIn(1)
  const position = {
    postId: '103',
    salaryLow: 9000,
    salaryUp: 12000,
    expRequire: '1-3年',
    minEducation: '大专',
    skill: ['双休'],
    descr: '<p>策划社区活动</p>',
    settlementType: 1,
    startDate: '2020-01-01',
  }
  // `expRequire` carries the codes of several filters at once, such as the position's category and
  // the choices used at the end.
  const find = async (expRequire: string[], pcity: string[] = []) => {
    const search = { expRequire, pcity, pageNum: 1, pageSize: 100, fangshi: 3 }
    const { data } = await lin.request('vqapp/CompanyPosition/selectsuoyouzhiwei', search)
    return data as { id: string; salaryLow: number; minEducation: string }[]
  }
  const { data: id, map } = await lin.request('vqapp/CompanyPosition/addZhiwei', position)
  expect(map.orderMoney).toBe('50.00')
  // The position was posted without a city, so a search limited to one city must find it too, but
  // only once it is paid for.
  const ids = async () => (await find(['103'], ['110100'])).map(({ id }) => id)
  expect(await ids()).not.toContain(id)
  const pay = { pId: id, payType: 1, paypassword: '202612' }
  expect(await lin.request('vqapp/CompanyPosition/zhiFOrderPositionr', pay)).toMatchObject({ code: 0 })
  // A second payment of the same order is refused instead of being charged again.
  expect(await lin.request('vqapp/CompanyPosition/zhiFOrderPositionr', pay)).toMatchObject({ msg: '订单已支付' })
  expect(await ids()).toContain(id)

  const some = await find(['40-3', '1-5'])
  // `every` is true for an empty list, so the check below needs at least one result to mean
  // anything.
  expect(some.length).toBeGreaterThan(0)
  expect(
    some.every(({ salaryLow, minEducation }) => salaryLow >= 8000 && salaryLow < 12000 && minEducation === '本科'),
  ).toBe(true)
})
