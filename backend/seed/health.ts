import { archives, measurements, type Metric } from '../zvra/health/archives'
import { seed } from '../shared/store/seeds'
import { dayText } from '../shared/time/times'
import { DAY } from '../shared/time/paid-periods'
import { seededPerson } from './people'

/** Measured values with their age in days. */
type Line = [ago: number, values: Record<string, number>]

seed(() => {
  const personId = seededPerson(1).id
  const id = (list: string, index: number) => `26521981324165121${list}-${index}`
  const father = archives.add({
    personId,
    isDefault: 1,
    relation: '父亲',
    name: '林建国',
    sex: 1,
    birthDate: '1956-08-17T00:00:00',
    height: 171,
    weight: 74.5,
    isSmoke: 0,
    isWine: 1,
    chronicDisease: [id('25', 1), id('25', 4)],
    familyHistoryDisease: [id('26', 1)],
    drugAllergy: null,
    foodAllergy: [],
    habit: [id('29', 3), id('29', 8)],
  })
  const own = archives.add({
    personId,
    isDefault: 1,
    relation: '本人',
    name: '林知远',
    sex: 1,
    birthDate: '1988-04-12T00:00:00',
    height: 176,
    weight: 70,
    maritalStatus: 1,
    chronicDisease: null,
    familyHistoryDisease: [id('26', 1)],
    drugAllergy: [id('27', 1)],
    foodAllergy: null,
    habit: [id('29', 1), id('29', 2)],
  })
  const add = (healthId: string, metric: Metric, lines: Line[]) =>
    lines.forEach(([ago, values]) =>
      measurements.add({ personId, healthId, metric, recordTime: dayText(Date.now() - ago * DAY), ...values }),
    )
  add(
    father.id,
    'bloodPressureRecord',
    [
      [152, 94, 78],
      [148, 92, 76],
      [150, 91, 80],
      [145, 90, 74],
      [142, 88, 75],
      [138, 86, 73],
      [136, 85, 72],
    ].map(([systolic, diastolic, heartRate], index): Line => [20 - index * 3, { systolic, diastolic, heartRate }]),
  )
  add(father.id, 'bloodGlucoseRecord', [
    [12, { bloodGlucose: 6.4, type: 1 }],
    [12, { bloodGlucose: 8.6, type: 2 }],
    [5, { bloodGlucose: 6.2, type: 1 }],
    [5, { bloodGlucose: 8.1, type: 2 }],
    [1, { bloodGlucose: 6, type: 1 }],
  ])
  add(father.id, 'bmiRecord', [
    [40, { height: 171, weight: 76.2 }],
    [20, { height: 171, weight: 75.1 }],
    [3, { height: 171, weight: 74.5 }],
  ])
  add(own.id, 'heartRateRecord', [
    [9, { heartRate: 72 }],
    [4, { heartRate: 68 }],
    [1, { heartRate: 70 }],
  ])
})
