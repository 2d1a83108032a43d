/*
 * Runs two flows through requests to a backend opened anew for each test: registering as a doctor
 * with a fee, and joining a team by invitation. In the replies, code 0 means success and 500 a
 * refusal. Steps within a test build on each other's stored data, so their order matters.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { addPaper } from '../../shared/request/papers'
import { phoneOf, seededPerson } from '../../seed/people'
import { openBackends } from '../../testing'

let backends: ReturnType<typeof openBackends>
beforeEach(() => void (backends = openBackends()))
afterEach(() => backends.app.close())

const departments = [{ id: '01', sonList: [{ id: '0101', jibingList: [{ id: '010101' }] }] }]
const profile = (licenseImage: string) => ({
  name: '苏婉清',
  age: '34',
  sex: '2',
  politicalStatus: '群众',
  workAddress: '姑苏医院',
  position: '主治医师',
  education: '硕士',
  graduateSchool: '江南医科大学',
  personalInfo: '看心血管十年',
  licenseImage,
  specialty: '高血压',
  areaId: '320508',
  zvraKeshiDTO: departments,
})

test("patients find a doctor with a fee, and nobody can register with another user's licence", async () => {
  const su = await backends.logIn(2)
  // Each picture gets an owner, so that the second one is refused below as the licence of person
  // 2.
  addPaper('/uploads/mine.jpg', seededPerson(2))
  addPaper('/uploads/theirs.jpg', seededPerson(3))
  expect(await su.request('POST zvra/doctor/detail', profile('/uploads/theirs.jpg'))).toMatchObject({ code: 500 })
  // The second attempt is refused because the first one has already stored a doctor for this user.
  for (const code of [0, 500])
    expect(await su.request('POST zvra/doctor/detail', profile('/uploads/mine.jpg'))).toMatchObject({ code })

  const findDoctor = async () => (await backends.request('zvra/doctor/detail/list', { name: '苏婉清' })).data.list
  // Registration alone doesn't list the doctor; the service settings must be saved first.
  expect(await findDoctor()).toEqual([])
  const place = { serviceName: '观前街', latitude: 31.31, longitude: 120.62, areaId: '320508' }
  // With `isUpService` 0, no distance has to be chosen and the visit fee is left out, hence the
  // `null` below.
  const settings = { ...place, type: 1, isZixunMoney: 1, zixunMoney: '25.5', isUpService: 0 }
  // Differs from the accepted request only in the fee, so the refusal must come from the negative
  // amount.
  expect(await su.request('POST zvra/service/manage', { ...settings, zixunMoney: '-1' })).toMatchObject({ code: 500 })
  expect(await su.request('POST zvra/service/manage', settings)).toMatchObject({ code: 0 })
  expect(await findDoctor()).toMatchObject([{ zixunMoney: 25.5, upServiceMoney: null }])
  expect((await su.request('GET zvra/service/manage', { type: 1 })).data).toMatchObject({
    serviceName: '观前街',
    isUpService: 0,
  })
})

test('a doctor joins a team by accepting its invitation, once', async () => {
  const [gu, qin, stranger] = await Promise.all([9, 17, 2].map(backends.logIn))
  const { list } = (await gu.request('zvra/hospital/getMyTeamList')).data
  // `getMyTeamList` leaves out teams that the user created, so a team of Gu's own serves if Gu has
  // joined none.
  const [team] = list.length
    ? list
    : (await gu.request('zvra/hospital/page', { createUserId: gu.map.frsUserId })).data.list
  // `phoneOf(16)` is the number of the person logged in as 17, who finds the invitation below.
  const invitation = { hospitalId: team.id, mobile: phoneOf(16), zvraKeshiDTO: departments }
  expect(await stranger.request('zvra/hospital/inviteTeam', invitation)).toMatchObject({ code: 500 })
  expect(await gu.request('zvra/hospital/inviteTeam', invitation)).toMatchObject({ code: 0 })
  const [{ id }] = (await qin.request('zvra/hospital/inviteList')).data.list
  const accept = { id, invitationStatus: 1 }
  expect(await stranger.request('zvra/hospital/acceptTeam', accept)).toMatchObject({ code: 500 })
  // Repeating the same answer succeeds without doing anything, while switching to the other answer
  // is refused.
  for (const code of [0, 0]) expect(await qin.request('zvra/hospital/acceptTeam', accept)).toMatchObject({ code })
  expect(await qin.request('zvra/hospital/acceptTeam', { id, invitationStatus: 2 })).toMatchObject({ code: 500 })
  const teams = (await qin.request('zvra/hospital/getMyTeamList')).data.list
  expect(teams.filter((joined: { id: string }) => joined.id === team.id)).toHaveLength(1)
  expect((await gu.request('zvra/user/inviteList', { type: '医生' })).data.list).toMatchObject([{ name: '秦伯年' }])
})
