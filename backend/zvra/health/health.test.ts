/*
 * Checks the health code in two ways: the first test calls `withStatus` directly with values
 * around the limits, the second sends requests to a backend as two logged-in people. The second
 * test is one long story in which later steps build on the archive and measurements stored before.
 * Moving or removing a request there changes the lists and weights expected further down.
 */
import { afterEach, beforeEach, expect, test } from 'vitest'
import { openBackends } from '../../testing'
import { withStatus } from './ranges'

let backends: ReturnType<typeof openBackends>
// `void` discards the assigned object, so the hook returns nothing to Vitest. Opening backends for
// each test keeps stored rows out of the next one.
beforeEach(() => void (backends = openBackends()))
afterEach(() => backends.app.close())

test('the reference values are correct at their limits, and only apply to adults outside of a pregnancy', () => {
  const measured = { id: '1', healthId: '1', recordTime: '2026-03-07' }
  // Each call measures one kind of value, so at most one status is set and the `??` chain returns
  // it. The defaults describe an adult who isn't pregnant.
  const status = (values: object, { age = 40, isLactation = 0 as 0 | 2 } = {}) => {
    const person = { age, isLactation }
    const { bodyStatus, glucoseStatus, bpStatus, heartRateStatus } = withStatus({ ...measured, ...values }, person)
    return bodyStatus ?? glucoseStatus ?? bpStatus ?? heartRateStatus
  }
  // Weights sit close to the BMI limits after rounding: at 170 cm, 69.1 kg gives 23.9 (normal) and
  // 69.4 kg gives 24.0 (overweight). For blood pressure the worse of the two values decides:
  // 118/92 is 4 because of the 92.
  const cases: [object, number][] = [
    [{ height: 170, weight: 53 }, 1],
    [{ height: 170, weight: 69.1 }, 2],
    [{ height: 170, weight: 69.4 }, 3],
    [{ height: 170, weight: 81 }, 4],
    [{ bloodGlucose: 3.8, type: 1 }, 1],
    [{ bloodGlucose: 6.1, type: 1 }, 3],
    [{ bloodGlucose: 6.1, type: 2 }, 2],
    [{ bloodGlucose: 11.1, type: 3 }, 4],
    [{ systolic: 88, diastolic: 58 }, 1],
    [{ systolic: 118, diastolic: 76 }, 2],
    [{ systolic: 118, diastolic: 92 }, 4],
    [{ systolic: 182, diastolic: 76 }, 6],
    [{ heartRate: 101 }, 3],
  ]
  // Comparing pairs puts the measured values into the failure message, which would otherwise show
  // two bare numbers.
  for (const [values, expected] of cases) expect([values, status(values)]).toEqual([values, expected])
  // From 80 years on, a higher weight is healthy, and nobody is told to lose weight.
  const weights = [63, 64, 77.7, 78, 95]
  // 77.7 kg is a BMI of 26.9, the last one with a status. 78 kg is 26.99, rounded to 27.0, and
  // gets none.
  expect(weights.map((weight) => status({ height: 170, weight }, { age: 80 }))).toEqual([1, 2, 2, undefined, undefined])
  expect(status({ systolic: 182, diastolic: 120 }, { age: 9 })).toBeUndefined()
  // Children and pregnant women only get urgent advice.
  expect(status({ bloodGlucose: 2.4, type: 3 }, { age: 9 })).toBe(1)
  // 6.1 before a meal is grade 3, raised but not urgent, so a child gets no status.
  expect(status({ bloodGlucose: 6.1, type: 1 }, { age: 9 })).toBeUndefined()
  const pregnant = { isLactation: 2 } as const
  for (const values of [
    { height: 165, weight: 70 },
    { systolic: 150, diastolic: 96 },
    { bloodGlucose: 6.1, type: 1 },
    { heartRate: 101 },
  ])
    expect(status(values, pregnant)).toBeUndefined()
  // 3.5 is below 3.9 and so grade 1, which is urgent for everyone. The next value reaches 11.1,
  // the limit of grade 4.
  expect(status({ bloodGlucose: 3.5, type: 1 }, pregnant)).toBe(1)
  expect(status({ bloodGlucose: 11.1, type: 3 }, pregnant)).toBe(4)
})

test('a health archive stores all answers, and only its owner can read and change it', async () => {
  const [su, other] = [await backends.logIn(2), await backends.logIn(3)]
  // Has both `null` and an empty list, to prove that they are stored as different answers.
  const person = { name: '苏明', sex: 1, birthDate: '1962-05-03T00:00:00', chronicDisease: null, drugAllergy: [] }
  expect(await su.request('zvra/healthRecord/save', { ...person, liverFunction: 0 })).toMatchObject({ code: 0 })
  const [archive] = (await su.request('zvra/healthRecord/list')).data.records
  expect(archive).toMatchObject({ chronicDisease: null, drugAllergy: [], liverFunction: 0 })
  // A question that wasn't answered must be absent, not 0, which would read as an answer.
  expect(archive).not.toHaveProperty('isSmoke')
  const pressureData = { healthId: archive.id, systolic: 150, diastolic: 85, heartRate: 70 }
  // The later day is saved first, so the checks below fail if the order of saving is used instead
  // of `recordTime`.
  for (const day of ['2026-03-09', '2026-03-07'])
    expect(await su.request('zvra/bloodPressureRecord/save', { ...pressureData, recordTime: day })).toMatchObject({
      code: 0,
    })
  // 180/105 mmHg, read from a device that shows kPa.
  const inKilopascals = { ...pressureData, systolic: 24, diastolic: 14, recordTime: '2026-03-10' }
  // 24 is under the minimum of 40. Checking the text proves that this rule refused it, and not
  // another one.
  const { msg } = await su.request('zvra/bloodPressureRecord/save', inKilopascals)
  expect(msg).toContain('mmHg')
  // 5.6 without the decimal point.
  const glucose = { healthId: archive.id, bloodGlucose: 56, type: 1, recordTime: '2026-03-07' }
  // Refused because 56 is above the maximum of 33.3.
  expect(await su.request('zvra/bloodGlucoseRecord/save', glucose)).not.toMatchObject({ code: 0 })
  const { data } = await su.request(`zvra/bloodPressureRecord/sevenList/${archive.id}`)
  // 150 passes the limits 120 and 140, which makes grade 3 and status 4. The refused reading of
  // 2026-03-10 would be the latest if it had been stored.
  expect(data.latestRecord).toMatchObject({ recordTime: '2026-03-09', bpStatus: 4 })
  expect(data.systolicSevenDayList.map(({ recordTime }: { recordTime: string }) => recordTime)).toEqual([
    '2026-03-07',
    '2026-03-09',
  ])
  const bodyData = { healthId: archive.id, height: 170, recordTime: '2026-03-07' }
  const motherData = { ...person, name: '苏母', height: 160, weight: 55 }
  // Two archives with equal data make sure that the measurement added on saving belongs to one
  // archive only: the list below has a single entry.
  for (const code of [0, 0]) expect(await su.request('zvra/healthRecord/save', motherData)).toMatchObject({ code })
  const [{ id: mother }] = (await su.request('zvra/healthRecord/list')).data.records.filter(
    ({ name }: { name: string }) => name === '苏母',
  )
  expect((await su.request(`zvra/bmiRecord/sevenList/${mother}`)).data.sevenDayList).toMatchObject([{ weight: 55 }])
  const weight = async () => (await su.request(`zvra/healthRecord/detail/${archive.id}`)).data.weight
  await su.request('zvra/bmiRecord/save', { ...bodyData, weight: 70 })
  expect(await weight()).toBe(70)
  await su.request('zvra/bmiRecord/save', { ...bodyData, weight: 72, recordTime: '2026-03-08' })
  const bodies = async () => (await su.request(`zvra/bmiRecord/sevenList/${archive.id}`)).data.sevenDayList
  // The list runs from the oldest to the newest, so the second entry is the 72 kg of 2026-03-08.
  const [, { id }] = await bodies()
  // Moves the latest measurement before the other one. The 70 kg of 2026-03-07 is then the latest
  // and has to return to the archive.
  await su.request('zvra/bmiRecord/update', { ...bodyData, id, weight: 72, recordTime: '2026-03-06' })
  expect(await weight()).toBe(70)
  // A changed weight is also a measurement.
  for (const mobile of ['', '13800000009'])
    await su.request('zvra/healthRecord/update', { ...person, id: archive.id, height: 170, weight: 68, mobile })
  expect(await weight()).toBe(68)
  // Both updates sent 68 kg, but only the first changed the weight, so 68 appears once.
  expect((await bodies()).map((body: { weight: number }) => body.weight)).toEqual([72, 70, 68])
  // The bodies for saving and updating are valid in themselves, so only the ownership can be the
  // reason for a refusal.
  for (const [path, body] of [
    [`healthRecord/detail/${archive.id}`, {}],
    [`bloodPressureRecord/sevenList/${archive.id}`, {}],
    ['bloodPressureRecord/save', { ...pressureData, recordTime: '2026-03-07' }],
    ['bloodPressureRecord/update', { ...pressureData, id: data.latestRecord.id, recordTime: '2026-03-07' }],
    ['healthRecord/update', { ...person, id: archive.id }],
  ] as const)
    expect(await other.request(`zvra/${path}`, body)).not.toMatchObject({ code: 0 })
})
