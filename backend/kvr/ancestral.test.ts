/*
 * Tests ancestral halls through the same requests that the app sends, with four logged-in users in
 * different roles. The cases cover paying for a new hall, the rights of creators, managers,
 * members and strangers, and what users without a hall of their own get to see. Each test opens
 * its own backends and closes them afterwards, and the steps within a test build on each other, so
 * their order matters.
 */
import { beforeEach, afterEach, expect, test } from 'vitest'
import { openBackends } from '../testing'

type Caller = Awaited<ReturnType<ReturnType<typeof openBackends>['logIn']>>

let backends: ReturnType<typeof openBackends>
let [lin, huang, ye, stranger] = [] as Caller[]
beforeEach(async () => {
  backends = openBackends()
  ;[lin, huang, ye, stranger] = await Promise.all([1, 15, 12, 3].map(backends.logIn))
})
afterEach(() => backends.app.close())

const idOf = ({ map }: Caller) => map.xwUserId as string
const call = (caller: Caller, path: string, data?: object) => caller.request(`qpapi/ct/${path}`, data)
/**
 * Type 0 asks for the halls that the caller created, type 1 for those they joined. The empty
 * condition matches each name.
 */
const hallsOf = async (caller: Caller, type: 0 | 1) =>
  (await call(caller, 'queryCondition', { condition: '', type, state: 1 })).data
/**
 * `payType` 3 is the one that `saveCT` accepts, and `money` is the price that the user was shown.
 */
const form = { name: '叶', addr: '四川省-成都市-武侯区', content: '叶氏世居锦江边。', payType: 3, money: 1, goodsId: 9 }

test("a new hall is paid with the user's own pay password, at the price that was shown", async () => {
  const save = (changes = {}) => call(lin, 'saveCT', { ...form, password: '202612', ...changes })
  expect(await save({ password: '000000' })).toMatchObject({ code: 400 })
  // A wrong price is refused, and the answer brings the right one for the app to show.
  expect(await save({ money: 0.01 })).toMatchObject({ code: 400, map: { money: '1.00' } })
  expect(await save({ name: '  ' })).toMatchObject({ code: 400 })
  // The three refused attempts added nothing to the list, as a hall appears there only through the
  // membership that payment creates.
  expect(await hallsOf(lin, 0)).toHaveLength(1)
  const balance = async () => (await lin.request('vqapp/member/selectMember')).data.money
  const before = Number(await balance())
  expect(await save()).toMatchObject({ code: 200 })
  // Balances are decimal fractions, so an exact comparison could fail by a rounding error.
  expect(Number(await balance())).toBeCloseTo(before - 1)
  // The new hall comes first and has become the current one.
  expect(await hallsOf(lin, 0)).toMatchObject([
    { name: '叶', userName: '林知远', isCurrentCt: 1 },
    { name: '林', isCurrentCt: 0 },
  ])
})

test("a user's rights depend on their role in the hall", async () => {
  const [{ ciTangId: id }] = await hallsOf(huang, 0)
  const members = async (caller: Caller) => (await call(caller, 'queryCTManage', { id })).data
  const membershipOf = async (caller: Caller) =>
    (await members(huang)).find(({ userId }: { userId: string }) => userId === idOf(caller))
  const change = { ...form, ciTangId: id }
  // A stranger gets an empty list of members here, but a refusal when asking for the hall itself.
  expect(await members(stranger)).toEqual([])
  expect(await call(stranger, 'queryCTById', { id })).toMatchObject({ code: 400 })
  expect(await call(stranger, 'updateCT', change)).toMatchObject({ code: 400 })
  // Managers can edit the hall and appoint managers, but not remove them or delete the hall.
  expect(await call(lin, 'updateCT', change)).toMatchObject({ code: 200 })
  // Picks an ordinary member, whom the manager then appoints and only the creator can demote.
  const [member] = (await members(huang)).filter(({ type }: { type: number }) => type === 1)
  const role = { id, userId: member.userId }
  expect(await call(lin, 'updateCTAdministrator', role)).toMatchObject({ code: 200 })
  expect(await call(lin, 'updateCTCancellation', role)).toMatchObject({ code: 400 })
  expect(await call(lin, 'deleteCT', { id })).toMatchObject({ code: 400 })
  // A manager can't remove the creator either.
  expect(await call(lin, 'deleteCTManage', { id: (await membershipOf(huang)).id })).toMatchObject({ code: 400 })
  expect(await call(huang, 'updateCTCancellation', role)).toMatchObject({ code: 200 })
  // The manager invites the stranger and then leaves the hall. The invitation can't be accepted
  // any more after that.
  expect(await call(lin, 'addInviteCT', { id, phone: '13800000003' })).toMatchObject({ code: 200 })
  expect(await call(lin, 'endCT', { id })).toMatchObject({ code: 200 })
  expect(await membershipOf(lin)).toBeUndefined()
  const { data: invitations } = await stranger.request('qpapi/invite/searchList', {})
  expect(await call(stranger, 'addCTUser', { inviteId: invitations[0].id, state: 1 })).toMatchObject({ code: 400 })
  expect(await call(huang, 'deleteCT', { id })).toMatchObject({ code: 200 })
  expect(await hallsOf(huang, 0)).toEqual([])
})

test('members get their hall, others a sample', async () => {
  // This user created no hall but joined one.
  expect([await hallsOf(ye, 0), await hallsOf(ye, 1)]).toMatchObject([[], [{ name: '林' }]])
  // Code 500 means that the user already belongs to a hall, be it only as a member.
  expect(await call(ye, 'queryCreateCT')).toMatchObject({ code: 500 })
  expect(await call(stranger, 'queryCreateCT')).toMatchObject({ code: 200 })
  // A blank id brings the sample hall, which has no id of its own.
  expect((await call(stranger, 'queryJstBuild', { id: ' ' })).data).not.toHaveProperty('id')
})
