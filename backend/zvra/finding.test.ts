/*
 * Tests the searches for doctors, nurses and hospitals through requests to a running backend with
 * its sample data. `find` returns the list of a search and `placeOf` turns a landmark into
 * coordinates, so most tests compare names of people. All tests share one backend and one
 * logged-in patient, and some of them change visits, settings or follows, which later tests then
 * see.
 */
import type { DoctorListing } from 'contract/zvra/providers'
import { HOME_INJECTION } from 'records/zvra/care'
import { INJECTIONS } from 'records/zvra/providers'
import { beforeAll, expect, test } from 'vitest'
import { openBackends } from '../testing'
import { landmark } from '../shared/place/landmarks'
import { illnessId } from './departments'

const backends = openBackends()
let patient: Awaited<ReturnType<typeof backends.logIn>>
beforeAll(async () => {
  patient = await backends.logIn(2)
})
/**
 * `query` is spread last, so a test can override the page size. 100 makes it unlikely that an
 * expected name is hidden on a second page.
 */
const find = async (path: string, query: object): Promise<DoctorListing[]> =>
  (await backends.request('GET zvra/' + path, { pageSize: 100, ...query })).data.list
const placeOf = (name: string) => {
  const { latitude, longitude } = landmark(name)
  return { latitude, longitude }
}
const namesOf = (rows: { name: string }[]) => rows.map(({ name }) => name)

test('doctors are found by department, illness, city, title and words', async () => {
  // The illness has the id "010301", so the three queries use "010301", "0103" and "01". Each
  // level must find the same doctor.
  const gastritis = illnessId('慢性胃炎')
  for (const query of [
    { jibingId: gastritis },
    { industryId: gastritis.slice(0, 4) },
    { keshiIds: gastritis.slice(0, 2) },
  ]) {
    expect(namesOf(await find('doctor/detail/list', query))).toContain('秦伯年')
  }
  // The empty `jibingId` must act like a missing one and not filter anything out.
  const inBeijing = await find('doctor/detail/list', { cityId: '110100', provinceId: '110000', jibingId: '' })
  expect(namesOf(inBeijing)).toEqual(expect.arrayContaining(['秦伯年', '霍明轩', '佟悦', '田秀竹']))
  expect(namesOf(inBeijing)).not.toContain('顾怀仁')
  expect(namesOf(await find('doctor/detail/list', { doctorType: 2 }))).not.toContain('佟悦')
  expect(namesOf(await find('doctor/detail/list', { name: '偏头痛' }))).toEqual(['霍明轩'])
  // A whole sentence works as a search because it contains the name of an illness, 湿疹.
  expect(namesOf(await find('doctor/detail/list', { name: '宝宝身上起湿疹' }))).toContain('佟悦')
  expect(namesOf(await find('doctor/detail/list', { isFolk: 1 })).sort()).toEqual(['田秀竹', '石根生', '马青山'])
})

test('every suggested word finds a doctor', async () => {
  const words = (await find('search/discovery/words/page', { type: 1 })) as unknown as { word: string }[]
  // Without this check an empty list of words would pass, since the loop would test nothing.
  expect(words.length).toBeGreaterThan(10)
  // The second argument of `expect` shows the word that found nobody if the check fails.
  for (const { word } of words) expect(await find('doctor/detail/list', { name: word }), word).not.toEqual([])
})

test('home visits are offered by providers who travel that far, nearest first', async () => {
  const near = await find('nurse/detail/list', placeOf('月光码头'))
  expect(namesOf(near)[0]).toBe('邓婕')
  expect(namesOf(near)).not.toContain('顾盼盼')
  // Distances are compared as numbers, because as text "10" would sort before "9". `map` makes a
  // new array, so sorting it leaves `near` in the order that was received.
  expect(near.map(({ distance }) => distance)).toEqual(
    near.map(({ distance }) => distance).sort((a, b) => Number(a) - Number(b)),
  )
  const doctors = await find('doctor/detail/list', { isUpPatient: 1, ...placeOf('木渎古镇') })
  expect(namesOf(doctors)).toEqual(['潘桂英'])
  // Fees are kept in cents but listed in yuan, so these are 12000 and 1500 cents in the record.
  expect(doctors[0]).toMatchObject({ upServiceMoney: 120, zixunMoney: 15 })
})

test('rough positions hide no nurse of the same city, and no visit is refused because of them', async () => {
  const exact = placeOf('木渎古镇')
  // Two decimals mark a rough position, while the landmark is exact. The same nurse must be absent
  // for the exact place and present for the rough one.
  const rough = { latitude: 31.26, longitude: 120.51 }
  expect(namesOf(await find('nurse/detail/list', exact))).not.toContain('邓婕')
  const nurses = await find('nurse/detail/list', rough)
  expect(namesOf(nurses)).not.toContain('顾盼盼')
  const nurse = nurses.find(({ name }) => name === '邓婕')!
  // The nurse is listed at 10 to 19 km although her range is 5 km, because the patient may really
  // be much closer. The prefix 约 tells the patient that the distance is approximate.
  expect(nurse.distance).toMatch(/^约1\d/)

  const visit = { username: '苏', mobile: '13800000002', address: '木渎镇', remark: '打针', isUpOrder: 1, type: 2 }
  const request = (place: object) =>
    patient.request('POST zvra/upservice/record', {
      ...visit,
      ...place,
      orderType: HOME_INJECTION,
      orderMoney: nurse.upServiceMoney,
      serverUserId: nurse.userId,
    })
  // The three requests differ in their place alone, so the answers show the effect of its
  // precision.
  expect(await request(exact)).toMatchObject({ msg: '该地址超出上门范围（5公里）' })
  expect(await request(rough)).toMatchObject({ code: 0 })
  // Roughness is no excuse for any distance: this place is also rough, but almost 9 degrees of
  // latitude, over 900 km, further north.
  expect(await request({ latitude: 39.93, longitude: 116.4 })).toMatchObject({ msg: '该地址超出上门范围（5公里）' })
})

test("distances don't reveal where in a square kilometre a nurse lives, and nearby patients still find the nurse", async () => {
  const nurse = await backends.logIn(10)
  const { data: settings } = await nurse.request('GET zvra/service/manage', { type: 2 })
  // Saves a position and reads it back, so the result is what the backend stored and not what was
  // sent.
  const settingsAt = async (latitude: number, longitude: number) => {
    const change = { ...settings, serviceType: INJECTIONS, upServiceScope: '101-3', latitude, longitude }
    expect(await nurse.request('PUT zvra/service/manage', change)).toMatchObject({ code: 0 })
    const { data } = await nurse.request('GET zvra/service/manage', { type: 2 })
    return [data.latitude, data.longitude]
  }
  // An exact position moves to the middle of its 0.01 degree cell: 31.3391 lies between 31.33 and
  // 31.34 and becomes 31.335.
  expect(await settingsAt(31.3391, 120.6609)).toEqual([31.335, 120.665])
  // Saving the form again sends back the stored middle, which must not move any further.
  expect(await settingsAt(31.335, 120.665)).toEqual([31.335, 120.665])
  // Two decimals are already rough, so nothing is replaced.
  expect(await settingsAt(31.34, 120.66)).toEqual([31.34, 120.66])
  // This corner of the cell is about 3.0 km from the patient below, but the stored middle is about
  // 3.6 km away. The search has to allow for that difference, or the nurse would be missed.
  await settingsAt(31.3399, 120.6601)
  const place = { latitude: 31.3668, longitude: 120.6601 }
  expect(namesOf(await find('nurse/detail/list', place))).toContain('许静怡')
})

test('others see no phone numbers and licences, and both kinds of doctors can be followed', async () => {
  const [folk] = await find('doctor/detail/list', { isFolk: 1 })
  const [doctor] = await find('doctor/detail/list', { doctorType: 2 })
  const { data } = await patient.request('GET zvra/doctor/detail', { userId: doctor.userId })
  expect(data).toMatchObject({ name: doctor.name, isFollow: 0 })
  // Looks for field names as well as values in the whole answer. The lookahead keeps the start of
  // a longer number, such as an id, from passing for a phone number of 11 digits.
  expect(JSON.stringify(data)).not.toMatch(/license|mobile|phone|1[37]\d{9}(?!\d)/)
  await patient.request('zvra/follow/follow', { followUserId: doctor.userId, type: 1 })
  await patient.request('zvra/follow/follow', { followUserId: folk.userId, type: 3 })
  const followed = await patient.request('GET zvra/follow/followList', { page: 1, limit: 10, type: 1 })
  // The folk doctor was followed last and comes first. Both appear in one list although they were
  // followed with different types.
  expect(namesOf(followed.data.records)).toEqual([folk.name, doctor.name])
  await patient.request('zvra/follow/unfollow', { followUserId: folk.userId, type: 3 })
  expect((await patient.request('GET zvra/follow/followList')).data.total).toBe(1)
})

test('a hospital shows its doctors by department', async () => {
  const { data } = await backends.request('GET zvra/hospital/page', { name: '明湖', ...placeOf('苏州中心广场') })
  const [hospital] = data.list
  expect(namesOf(await find('hospital/page', { name: '智齿' }))).toEqual(['狮山口腔门诊部'])
  expect(hospital).toMatchObject({ name: '苏州明湖医院', distance: expect.any(Number) })
  expect(hospital).not.toHaveProperty('zizhiImage')
  // The request for a single hospital has no place, so the distance is null, unlike in the search
  // above.
  expect((await backends.request('GET zvra/hospital/' + hospital.id)).data).toMatchObject({
    name: hospital.name,
    distance: null,
  })
  const team = { hospitalId: hospital.id, type: 1, tuanduiOrKeshi: 1 }
  expect(namesOf(await find('hospital/getMyTeam/person', team))).toHaveLength(5)
  // Four digits select the subdepartment, so this finds its doctors and not just those who name
  // the illness.
  const diabetes = illnessId('2型糖尿病').slice(0, 4)
  expect(namesOf(await find('hospital/getMyTeam/person', { ...team, keshiIds: diabetes }))).toEqual(['方雅琴'])
})
