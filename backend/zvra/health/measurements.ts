/*
 * Registers the same save, update and list routes for each metric. Input goes through
 * `parseMeasurement`, which checks it against `maxValues` and throws a `Refusal` before anything
 * is written. Statuses aren't stored: `listsOf` computes them with `withStatus` whenever a list is
 * read. After each write that affects the latest `bmiRecord`, its height and weight are copied to
 * the archive, so that both agree.
 */
import type { Business, FieldsOf } from 'contract'
import type { Measurement } from 'contract/zvra/health'
import { AFTER_MEAL, FASTING, RANDOM } from 'records/zvra/health'
import { area, Refusal, Reply, requireOwn, type Data } from '../../shared/request/area'
import type { Person } from '../../shared/request/people'
import { ageOn, archives, latestOf, measurements, metrics, type StoredMeasurement, type Metric } from './archives'
import { withStatus } from './ranges'

const { route } = area('zvra')

/** Highest valid value of each field. */
const maxValues: {
  /**
   * The type demands a maximum for each reading in the save request. `parseMeasurement` loops over
   * these keys, so a field without an entry would neither be checked nor stored.
   */
  [Name in Metric]: Record<FieldsOf<Business[`POST zvra/${Name}/save`], 'healthId recordTime type'>, number>
} = {
  bmiRecord: { height: 250, weight: 400 },
  // In mmol/L. Meters show no higher values.
  bloodGlucoseRecord: { bloodGlucose: 33.3 },
  bloodPressureRecord: { systolic: 300, diastolic: 200, heartRate: 300 },
  heartRateRecord: { heartRate: 300 },
}
/** In mmHg. Some devices show kPa, where 24/14 is very high. It would be rated as low. */
const MIN_SYSTOLIC = 40
const glucoseTypes = [FASTING, AFTER_MEAL, RANDOM]

type Readings = Partial<Record<'height' | 'weight' | 'bloodGlucose' | 'systolic' | 'diastolic' | 'heartRate', number>>
function parseMeasurement(metric: Metric, data: Data) {
  const recordTime = String(data.recordTime ?? '')
  // Because of time zones, tomorrow is a valid date, too.
  const latest = Date.now() + 24 * 3600_000
  // Both checks are needed: the pattern demands a date without time, and the parsing refuses a
  // month 13, whose `NaN` fails the comparison.
  if (!/^\d{4}-\d\d-\d\d$/.test(recordTime) || !(Date.parse(recordTime) <= latest)) throw new Refusal('请选择测量时间')
  const numbers = Object.entries(maxValues[metric]).map(([field, max]) => {
    const value = Number(data[field])
    // Zero is refused, and with it an empty field, as `Number('')` is 0.
    if (!(value > 0 && value <= max)) throw new Refusal('测量值有误，请核对后再保存')
    return [field, value]
  })
  // Both are undefined for metrics other than blood pressure. Comparisons with undefined are
  // false, so the next two checks let those pass.
  const { systolic, diastolic } = Object.fromEntries(numbers)
  if (systolic < MIN_SYSTOLIC) throw new Refusal('收缩压过低，请确认单位是mmHg后再保存')
  if (systolic <= diastolic) throw new Refusal('收缩压应高于舒张压，请核对后再保存')
  const type = glucoseTypes.find((type) => type === Number(data.type))
  if (metric === 'bloodGlucoseRecord' && !type) throw new Refusal('请选择类型')
  return { ...(Object.fromEntries(numbers) as Readings), recordTime, type }
}

/** Enough for three months with two measurements a day. */
const MAX_LISTED = 180
/**
 * For glucose, the order has to match `glucoseTypes`, as `listsOf` pairs them by index. The lists
 * are cut by `MAX_LISTED`, not by seven days.
 */
const listNames = {
  bmiRecord: ['sevenDayList'],
  bloodGlucoseRecord: ['fastingSevenDayList', 'afterMealSevenDayList', 'randomSevenDayList'],
  bloodPressureRecord: ['systolicSevenDayList', 'diastolicSevenDayList', 'heartRateSevenDayList'],
  heartRateRecord: ['heartRateSevenDayList'],
} satisfies Record<Metric, string[]>
function listsOf(metric: Metric, healthId: string, me: Person) {
  const archive = requireOwn(archives, healthId, me)
  // Uses the age on the day of the measurement, so a reading taken at 17 is still treated as a
  // child's years later. `isLactation` is the archive's present answer, so changing it also
  // changes the status of old readings.
  const toResponse = ({ personId: _, createdAt: __, metric: ___, ...measured }: StoredMeasurement) =>
    withStatus(measured, { age: ageOn(archive, new Date(measured.recordTime)), isLactation: archive.isLactation })
  // Takes the newest rows first so that the limit drops the oldest ones, then reverses them into
  // chronological order.
  const recentOfType = (type?: number) =>
    measurements
      .find(
        { healthId, metric, type: type as Measurement['type'] },
        { by: 'recordTime', newest: true, limit: MAX_LISTED },
      )
      .reverse()
      .map(toResponse)
  const latest = latestOf(healthId, metric)
  // Only glucose is split by type. For blood pressure, all three names get the same full rows.
  const filledLists = listNames[metric].map((name, index) => [
    name,
    recentOfType(metric === 'bloodGlucoseRecord' ? glucoseTypes[index] : undefined),
  ])
  return { ...Object.fromEntries(filledLists), latestRecord: latest ? toResponse(latest) : null }
}

/**
 * Also works for other metrics: their ids never equal that of a `bmiRecord`, so nothing is copied.
 */
const isLatestBody = (id: string, healthId: string) => latestOf(healthId, 'bmiRecord')?.id === id
/**
 * Call this only when the archive has a `bmiRecord`, as the result is used without a check.
 */
function copyBodyToArchive(healthId: string) {
  const { height, weight } = latestOf(healthId, 'bmiRecord')!
  archives.change(healthId, { height: height!, weight: weight! })
}

for (const metric of metrics) {
  route(`POST ${metric}/save`, ({ me, data }) => {
    const { id: healthId } = requireOwn(archives, data.healthId, me)
    const { id } = measurements.add({ ...parseMeasurement(metric, data), metric, healthId, personId: me.id })
    if (isLatestBody(id, healthId)) copyBodyToArchive(healthId)
    return new Reply('保存成功', '保存成功')
  })
  route(`POST ${metric}/update`, ({ me, data }) => {
    const { id, healthId, metric: storedMetric } = requireOwn(measurements, data.id, me)
    // All metrics share a table, so an id can belong to another kind. Its row would otherwise be
    // overwritten with the wrong fields.
    if (storedMetric !== metric) throw new Refusal('记录不存在或已删除')
    // Has to be read before the change. If the latest 72 kg moves from 03-08 to 03-06, behind 70
    // kg on 03-07, only this earlier answer tells that the archive needs the 70.
    const wasLatestBody = isLatestBody(id, healthId)
    measurements.change(id, parseMeasurement(metric, data))
    // After a change of the date, another measurement may be the latest.
    if (wasLatestBody || isLatestBody(id, healthId)) copyBodyToArchive(healthId)
    return new Reply('保存成功', '保存成功')
  })
  route(`GET ${metric}/sevenList/:healthId`, ({ me, context }) => listsOf(metric, context.req.param('healthId')!, me))
}
