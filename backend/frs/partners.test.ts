/*
 * Tests the publishing of needs and offers to invest through real requests: what others see before
 * and after payment, how filters find entries, who can open a business plan, and what a transfer
 * under review blocks. People are picked by their number in the seed data, and several
 * expectations depend on the records seeded for them.
 */
import { expect, test, vi } from 'vitest'
import { addPaper } from '../shared/request/papers'
import { seededPerson } from '../seed/people'
import { openBackends } from '../testing'

const backends = openBackends()
const period = (text: string) => ({ dateChoice: text })

/**
 * Creates an order and pays it at once, returning the answer to the payment. If the order is
 * refused there is no valid number, so the payment fails too; callers only need to check this one
 * answer.
 */
async function payWithCoins(
  { request, order }: Awaited<ReturnType<typeof backends.logIn>>,
  type: string,
  params: object,
) {
  const { data: orderNumber } = await order('vaxienterorder/createOrder', { type, params })
  return request('vaxienterorder/payEnterOrder', { payType: '5', orderNumber })
}

test('others only see paid and running entries, without phone numbers and documents', async () => {
  const boss = await backends.logIn(8)
  const need = {
    industryIdList: [{ id: '500', selectedErji: [{ id: '502' }] }],
    experience: '1-3年',
    needIntro: '寻找会训练模型的伙伴',
    giveLive: '1',
  }
  // The words come from the need's own description, so the search finds this need but no seeded
  // one.
  const search = { search: '训练模型', page: 1, limit: 10 }
  const { data } = await boss.request('POST vaxicompanyneed', need)
  // The draft is stored, but nobody has paid for it yet.
  expect((await backends.request('vaxicompanyneed/page/companyneedTwo', search)).data.list).toEqual([])
  expect(await payWithCoins(boss, '2', { companyId: data.id, ...period('30天') })).toMatchObject({ code: 0 })
  const found = (await backends.request('vaxicompanyneed/page/companyneedTwo', search)).data
  // 502 is the second sub-industry of the fifth industry, and the answer shows both by name.
  expect(found).toMatchObject({ list: [{ industryLevelTextList: ['科技互联网·人工智能'] }] })
  // Searching the whole answer as text also covers fields nested deep inside it.
  expect(JSON.stringify(found)).not.toMatch(/1380000|sfz/)
  await payWithCoins(boss, '2', { companyId: data.id, ...period('30天') })
  const own = (await boss.request('GET vaxicompanyneed/list')).data
  // The second payment is added to the end of the first period: 30 and 30 days make 60. The few
  // moments already used up don't show, because started days are rounded up.
  expect(own[0]).toMatchObject({ remainingDays: 60, status: 1 })

  const other = await backends.logIn(7)
  expect(await other.request('PUT vaxicompanyneed', { ...need, id: data.id })).toMatchObject({ code: 500 })
  // The order is refused when its price is asked for, since only the owner of an entry can buy
  // time for it.
  expect(await payWithCoins(other, '2', { companyId: data.id, ...period('30天') })).not.toMatchObject({ code: 0 })
})

test('a draft whose project was deleted meanwhile can still be published', async () => {
  const boss = await backends.logIn(1)
  const projects = async () => (await boss.request('GET vaxiprojectinfo/list')).data
  const { data: project } = await boss.request('vaxiprojectinfo/getInfo', { id: (await projects())[0].id })
  await boss.request('POST vaxiprojectinfo', { ...project, projectName: '夜市小摊' })
  // The list begins with the newest project, so this is the copy added just before.
  const [{ id: projectId }] = await projects()
  await boss.request('DELETE vaxiprojectinfo', { id: projectId })
  const draft = {
    projectId,
    industryIdList: [{ id: '100', selectedErji: [{ id: '102' }] }],
    experience: '经验不限',
    needIntro: '找人一起出摊',
    giveLive: '1',
  }
  const { code, data } = await boss.request('POST vaxicompanyneed', draft)
  expect(code).toBe(0)
  // The draft is accepted, and the id of the deleted project is replaced with an empty one.
  expect((await boss.request(`GET vaxicompanyneed/${data.id}`)).data).toMatchObject({ projectId: '', projectName: '' })
  // A project that exists but belongs to someone else must be refused rather than silently dropped
  // like a deleted one.
  const [{ id: foreignProject }] = (await (await backends.logIn(8)).request('GET vaxiprojectinfo/list')).data
  expect(await boss.request('POST vaxicompanyneed', { ...draft, projectId: foreignProject })).toMatchObject({
    code: 500,
  })
  // Person 1 is used again in later tests, so the draft doesn't stay in their list.
  await boss.request('DELETE vaxicompanyneed', { id: data.id })
})

test("filters use ids while records contain labels, and a request has its project's location", async () => {
  // Returns the company names of the needs found, by which the expectations recognise the seeded
  // records.
  const needsIn = async (filter: object) => {
    const { data } = await backends.request('vaxicompanyneed/page/companyneedTwo', { limit: 50, ...filter })
    return data.list.map((need: { vaxiCompanyDTO: { name: string } }) => need.vaxiCompanyDTO.name)
  }
  const city = (cityId: string) => ({ addressQueryList: [{ cityId }] })
  expect(await needsIn(city('440300'))).toEqual(['深圳青禾物流有限公司'])
  // 601 belongs to the sixth industry and 1102 to the eleventh, so one filter can span industries.
  expect(await needsIn({ industryId: '601,1102' })).toHaveLength(2)
  // The filter sends an entry's id from the dictionary, while the need stores its label.
  expect(await needsIn({ experience: '2031615795934568450-5', ...city('110100') })).toEqual(['北京明德实业有限公司'])
  const { data } = await backends.request('api/entrepreneur/page/entrepreneur', {
    investableAmount: '2031649230719832065-5',
    ...city('310100'),
  })
  expect(data.list).toMatchObject([{ username: '唐可欣', address: '上海市-上海市-浦东新区' }])
  // A long list, mostly of codes that don't exist, must not break the query.
  const all = Array.from({ length: 1400 }, (_, index) => ({ cityId: String(110000 + 100 * index) }))
  // The codes run from 110000 to 249900 in steps of 100, so Beijing's are among them.
  expect(await needsIn({ addressQueryList: all })).toContain('北京明德实业有限公司')
})

test('a business plan can be opened by users with a running offer to invest', async () => {
  const [owner, investor, adviser] = await Promise.all([1, 1, 8].map(backends.logIn))
  const [{ id }] = (await owner.request('GET vaxiprojectinfo/list')).data.slice(0, 1)
  expect((await investor.request('vaxiprojectinfo/getInfo', { id })).data.bpFileUrl).toMatch(/pdf$/)
  const projectForAdviser = async () => (await adviser.request('vaxiprojectinfo/getInfo', { id })).data
  // The adviser can see the project because partners are wanted for it, but the plan is hidden and
  // its address stays empty.
  expect(await projectForAdviser()).toMatchObject({ bpFileUrl: '' })
  const offer = {
    industryIdList: [{ id: '200', selectedErji: [{ id: '201' }] }],
    investableAmount: '100-500万',
    investableTime: '随时可投',
    myIntro: '寻找社区项目',
    giveMoney: '1',
  }
  const { data } = await adviser.request('POST api/entrepreneur', offer)
  // An offer that was saved but not paid for opens nothing yet.
  expect(await projectForAdviser()).toMatchObject({ bpFileUrl: '' })
  await payWithCoins(adviser, '1', { entrepreneurId: data.id, ...period('90天') })
  expect((await projectForAdviser()).bpFileUrl).toMatch(/pdf$/)

  // After the owner has hidden the plan, only the owner and users with an offer to invest can open the file.
  const form = new FormData()
  form.set('paper', '1')
  form.set('file', new File(['%PDF-1.4'], '计划.pdf'))
  const { data: bpFileUrl } = await owner.request('file/imageUploadUrl', form)
  const project = (await owner.request('vaxiprojectinfo/getInfo', { id })).data
  // A change replaces all fields of a project, so the complete record is sent along with the new
  // visibility.
  const setVisibility = (isVisibility: string) =>
    owner.request('PUT vaxiprojectinfo', { ...project, id, bpFileUrl, isVisibility })
  const guest = await backends.logIn(2)
  // Fetches the file itself with each person's session, which tests the rule for the file and not
  // just the address in the project's data. The results are in the order owner, adviser, guest.
  const canOpen = () =>
    Promise.all(
      [owner, adviser, guest].map(async ({ token }) => {
        const request = new Request(bpFileUrl, { headers: { cookie: `session=${token}` } })
        return (await backends.app.fetch(request)).status === 200
      }),
    )
  await setVisibility('1')
  // The guest looks at the project while the plan is public. This must not leave them with access
  // once it is hidden.
  await guest.request('vaxiprojectinfo/getInfo', { id })
  expect(await canOpen()).toEqual([true, true, true])
  expect(await setVisibility('0')).toMatchObject({ code: 0 })
  expect(await canOpen()).toEqual([true, true, false])
})

test("while the proof of a transfer is checked, the item can't be paid again or deleted", async () => {
  // Only these two are faked, so the test can move the clock forward while other timers keep
  // running.
  vi.useFakeTimers({ toFake: ['setTimeout', 'Date'] })
  const { request, order } = await backends.logIn(1)
  // The list is newest first, so the last item is the person's oldest need.
  const { id } = (await request('GET vaxicompanyneed/list')).data.at(-1)
  const days = { type: '2', params: { companyId: id, ...period('30天') } }
  const { data: orderNumber } = await order('vaxienterorder/createOrder', days)
  // This order is created before the transfer, because none can be created during the review. It
  // shows that an order which already exists can't be paid then either.
  const { data: second } = await order('vaxienterorder/createOrder', {
    type: '2',
    params: { companyId: id, ...period('90天') },
  })
  const proof = { payType: '4', orderNumber, prove: '/uploads/transfer.jpg,' }
  // The file isn't registered as a paper of this person yet. After `addPaper` the same request
  // succeeds.
  expect(await request('vaxienterorder/payEnterOrder', proof)).toMatchObject({ msg: '请上传转账凭证' })
  addPaper('/uploads/transfer.jpg', seededPerson(1))
  expect(await request('vaxienterorder/payEnterOrder', proof)).toMatchObject({ code: 0 })
  expect((await request('GET vaxicompanyneed/list')).data.at(-1)).toMatchObject({ inReview: true })
  expect(await order('vaxienterorder/createOrder', days)).toMatchObject({ code: 500 })
  expect(await request('vaxienterorder/payEnterOrder', { ...proof, orderNumber: second })).toMatchObject({ code: 500 })
  expect(await request('DELETE vaxicompanyneed', { id })).toMatchObject({ code: 500 })
  await vi.advanceTimersByTimeAsync(20_000)
  // After 20 seconds the review is over and the 30 days count from then, as the need had no paid
  // time left.
  expect((await request('GET vaxicompanyneed/list')).data.at(-1)).toMatchObject({ inReview: false, remainingDays: 30 })
  vi.useRealTimers()
})
