/*
 * Gives user 1 two health archives, one for the father and one for the user, and a history of
 * measurements for each. The archives are added first because every measurement carries the id of
 * its archive. Dates are given as days before seeding, so the curves end near the present.
 */
import { archives, measurements, type Metric } from '../zvra/health/archives'
import { seed } from '../shared/store/seeds'
import { dayText } from '../shared/time/times'
import { DAY } from '../shared/time/paid-periods'
import { seededPerson } from './people'

/**
 * The keys of `values` are the fields of the metric and are copied into the record as they stand.
 */
type SeededMeasurement = [daysAgo: number, values: Record<string, number>]

seed(() => {
  const personId = seededPerson(1).id
  // Builds the id of a choice from the two last digits of its list and its place there, so that
  // the archives can refer to it.
  const choiceId = (list: string, index: number) => `26521981324165121${list}-${index}`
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
    chronicDisease: [choiceId('25', 1), choiceId('25', 4)],
    familyHistoryDisease: [choiceId('26', 1)],
    drugAllergy: null,
    foodAllergy: [],
    habit: [choiceId('29', 3), choiceId('29', 8)],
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
    familyHistoryDisease: [choiceId('26', 1)],
    drugAllergy: [choiceId('27', 1)],
    foodAllergy: null,
    habit: [choiceId('29', 1), choiceId('29', 2)],
  })
  // `personId` is the account in both cases; `healthId` tells whose measurement it is. `values` is
  // spread last, so a key there would replace a common field of the same name.
  const addMeasurements = (healthId: string, metric: Metric, seededMeasurements: SeededMeasurement[]) =>
    seededMeasurements.forEach(([daysAgo, values]) =>
      measurements.add({ personId, healthId, metric, recordTime: dayText(Date.now() - daysAgo * DAY), ...values }),
    )
  // Rows are systolic, diastolic and heart rate, oldest first. The index sets the date: 20 days
  // ago for the first row, 3 days less for each next one, 2 days ago for the seventh. An eighth
  // would fall in the future.
  addMeasurements(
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
    ].map(([systolic, diastolic, heartRate], index): SeededMeasurement => [
      20 - index * 3,
      { systolic, diastolic, heartRate },
    ]),
  )
  // Two readings on one day are told apart by `type`.
  addMeasurements(father.id, 'bloodGlucoseRecord', [
    [12, { bloodGlucose: 6.4, type: 1 }],
    [12, { bloodGlucose: 8.6, type: 2 }],
    [5, { bloodGlucose: 6.2, type: 1 }],
    [5, { bloodGlucose: 8.1, type: 2 }],
    [1, { bloodGlucose: 6, type: 1 }],
  ])
  // The latest entry repeats the height and weight in the father's archive, so change them
  // together.
  addMeasurements(father.id, 'bmiRecord', [
    [40, { height: 171, weight: 76.2 }],
    [20, { height: 171, weight: 75.1 }],
    [3, { height: 171, weight: 74.5 }],
  ])
  addMeasurements(own.id, 'heartRateRecord', [
    [9, { heartRate: 72 }],
    [4, { heartRate: 68 }],
    [1, { heartRate: 70 }],
  ])
})
