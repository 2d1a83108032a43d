/*
 * Keeps health archives and their measurements in two tables and serves the routes that list,
 * show, save, update and delete archives. A request body passes through `parseArchive`, which
 * throws a `Refusal` before anything is stored, and rows go out through `recordOf`, which adds
 * values computed at that moment. Both tables are tied by `healthId`, the id of an archive. Height
 * and weight live in both: a save or update here also adds a `bmiRecord`, and the measurement
 * routes copy the latest one back.
 */
import type { Business, StoredFields } from 'contract'
import type { HealthAnswers, HealthRecord, Measurement } from 'contract/zvra/health'
import { syncPhone } from '../../shared/person/phone-numbers'
import { userIdIn } from '../../shared/request/people'
import { area, pagination, Refusal, Reply, requireOwn, type Data } from '../../shared/request/area'
import { table, type Row } from '../../shared/store'
import { validText } from '../../shared/request/validation'
import { dayText } from '../../shared/time/times'
import { bmiOf } from './ranges'

const { route } = area('zvra')

/** Health data of the user or a relative. Only the user can see it. */
interface Archive extends Row, HealthAnswers {
  personId: string
}
export const archives = table<Archive>('health_archives', 'personId')
syncPhone(archives, 'mobile')

/**
 * `as const` lets the list serve both as the `Metric` type and as the values from which the
 * measurement routes are built.
 */
export const metrics = ['bmiRecord', 'bloodGlucoseRecord', 'bloodPressureRecord', 'heartRateRecord'] as const
export type Metric = (typeof metrics)[number]
/**
 * Rows of all metrics share one table, so a query for one kind has to filter by `metric`.
 */
export interface StoredMeasurement extends Row, Omit<Measurement, keyof Row | 'healthId' | 'recordTime'> {
  personId: string
  healthId: string
  recordTime: string
  metric: Metric
}
export const measurements = table<StoredMeasurement>('health_measurements', 'personId', 'healthId')
export const latestOf = (healthId: string, metric: Metric) =>
  measurements.first({ healthId, metric }, { by: 'recordTime', newest: true })

/**
 * Counts completed years on `day`. Born 1962-05-03, a person is 63 on 2026-03-07: 2026 - 1962 =
 * 64, less 1 because May is still to come. A birth date after `day` gives 0, not a negative age.
 */
export function ageOn({ birthDate }: { birthDate: string }, day = new Date()): number {
  const [year, month, date] = birthDate.slice(0, 10).split('-').map(Number)
  const hadBirthday = day.getMonth() + 1 > month || (day.getMonth() + 1 === month && day.getDate() >= date)
  return Math.max(0, day.getFullYear() - year - (hadBirthday ? 0 : 1))
}

/**
 * `age` and `bmi` are derived on each read, so they can't become outdated. Glucose, pressure and
 * pulse come from the latest measurement of their kind and are undefined if there is none.
 */
function recordOf({ personId, createdAt: _, ...archive }: Archive): HealthRecord {
  const glucose = latestOf(archive.id, 'bloodGlucoseRecord')
  const pressure = latestOf(archive.id, 'bloodPressureRecord')
  const pulse = latestOf(archive.id, 'heartRateRecord')
  return {
    ...archive,
    userId: userIdIn('zvra', personId),
    age: ageOn(archive),
    bmi: bmiOf(archive),
    bloodGlucose: glucose?.bloodGlucose,
    systolic: pressure?.systolic,
    diastolic: pressure?.diastolic,
    heartRate: pulse?.heartRate,
  }
}

const numberFields = [
  'isSmoke',
  'isWine',
  'liverFunction',
  'renalFunction',
  'maritalStatus',
  'isLactation',
  'height',
  'weight',
  'waistNum',
] as const
/**
 * Shared by all of `numberFields`, so it has to leave room for heights in cm as well as for small
 * answer codes.
 */
const MAX_VALUE = 500
function parseNumbers(data: Data) {
  // Unanswered fields must go before the conversion, as `Number('')` and `Number(null)` are 0, and
  // 0 is a valid answer.
  const filledFields = numberFields.filter(
    (field) => data[field] !== undefined && data[field] !== null && data[field] !== '',
  )
  return Object.fromEntries(
    filledFields.map((field) => {
      const value = Number(data[field])
      // Negated so that `NaN` is refused, too: text such as "abc" fails both comparisons.
      if (!(value >= 0 && value <= MAX_VALUE)) throw new Refusal('请检查填写的数值')
      return [field, value]
    }),
  ) as { [Field in (typeof numberFields)[number]]: HealthAnswers[Field] }
}
const idsOf = (list: unknown) => (Array.isArray(list) ? list.map(String).filter(Boolean) : [])
/**
 * Keeps `null` apart from an empty list, as clients get back whichever they sent. A missing field
 * becomes an empty list.
 */
const idsOrNone = (list: unknown) => (list === null ? null : idsOf(list))
function parseArchive(data: Data): HealthAnswers {
  const name = validText(data.name, 20)
  const sex = Number(data.sex)
  const birthDate = String(data.birthDate ?? '')
  if (!name) throw new Refusal('请输入姓名')
  if (sex !== 1 && sex !== 2) throw new Refusal('请选择性别')
  // The pattern has no end anchor, so a time may follow the date. A month 13 matches it, but
  // parses to `NaN` and fails the negated comparison.
  if (!/^\d{4}-\d\d-\d\d/.test(birthDate) || !(Date.parse(birthDate.slice(0, 10)) <= Date.now()))
    throw new Refusal('请选择出生日期')
  return {
    ...parseNumbers(data),
    isDefault: Number(data.isDefault ?? 1),
    name,
    sex,
    birthDate: birthDate.slice(0, 10) + 'T00:00:00',
    relation: validText(data.relation, 10) || undefined,
    mobile: validText(data.mobile, 11) || undefined,
    chronicDisease: idsOrNone(data.chronicDisease),
    familyHistoryDisease: idsOrNone(data.familyHistoryDisease),
    drugAllergy: idsOrNone(data.drugAllergy),
    foodAllergy: idsOrNone(data.foodAllergy),
    habit: idsOf(data.habit),
  } satisfies StoredFields<Business['POST zvra/healthRecord/save' | 'POST zvra/healthRecord/update']>
}

/**
 * Does nothing unless both values are filled, as a BMI needs both. A 0 counts as missing here.
 */
function addBodyMeasurement({ id: healthId, personId, height, weight }: Archive) {
  if (!height || !weight) return
  measurements.add({ metric: 'bmiRecord', healthId, height, weight, recordTime: dayText(Date.now()), personId })
}

route('GET healthRecord/list', ({ me, data }) => ({
  records: archives.find({ personId: me.id }, pagination(data)).map(recordOf),
  total: archives.count({ personId: me.id }),
}))
route('GET healthRecord/detail/:id', ({ me, context }) => recordOf(requireOwn(archives, context.req.param('id'), me)))
route('POST healthRecord/save', ({ me, data }) => {
  addBodyMeasurement(archives.add({ ...parseArchive(data), personId: me.id }))
  return new Reply('新增成功', '新增成功')
})
// The old height and weight are taken out before the change, to be compared with the new ones
// below.
route('POST healthRecord/update', ({ me, data }) => {
  const { id, height, weight } = requireOwn(archives, data.id, me)
  // Clear answers that are missing in the request.
  const emptyFields = Object.fromEntries(numberFields.map((field) => [field, undefined]))
  // `emptyFields` has to come first: later spreads win, so a sent weight replaces the `undefined`,
  // and an omitted one stays cleared.
  archives.change(id, { ...emptyFields, ...parseArchive(data) })
  const archive = archives.get(id)!
  // Without this check, editing only the phone number would add another measurement for today.
  if (archive.height !== height || archive.weight !== weight) addBodyMeasurement(archive)
  return new Reply('修改成功', '修改成功')
})
route('DELETE healthRecord/delete', ({ me, data }) => {
  const { id } = requireOwn(archives, data.id, me)
  // Measurements are found through their archive's id, so they go together with it.
  measurements.remove({ healthId: id })
  archives.remove({ id })
  return new Reply('删除成功', '删除成功')
})
