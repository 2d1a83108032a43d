/*
 * Stores height and weight measurements of babies and serves their listing, saving, changing and
 * deletion. Saving and updating share one validator, which builds the complete row from the
 * request, while changes and deletions first look the row up with `requireOwn`. The age text is
 * worked out for each listing and isn't stored.
 */
import type { Children, StoredFields } from 'contract'
import type { MeasurementForm } from 'contract/pmz/growth'
import { ageOn } from 'records/pmz/age'
import { area, Refusal, requireOwn, type Data } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { between, table, type Row } from '../shared/store'
import { babyFor, ownBaby, pastDay } from './babies'
import { daysIn } from './diary'

const { route } = area('pmz')

type Measurement = Row & MeasurementForm & { personId: string }
export const measurements = table<Measurement>('baby_growth', 'babyId', 'personId', 'recordDate')

route('POST pmzBabyHtWtRecord/selectList', ({ me, data }) => {
  const { id: babyId } = babyFor(me, data.babyId)
  const found = measurements.find({ babyId, recordDate: between(...daysIn(data)) }, { by: 'recordDate', newest: true })
  return found.map(({ personId: _, ...one }) => ({
    ...one,
    dateOfBirthText: ageOn(one.recordDate, one.dateOfBirth),
  }))
})

/** Returns the number as a string. Throws a refusal with `message` if it is invalid, 0 or above `max`. */
function numberIn(value: unknown, max: number, message: string): string {
  const text = String(value ?? '').trim()
  // The pattern admits up to three digits before the point and one or two after it, so signs and
  // exponents fail. `!Number(text)` then refuses zero in forms such as "0.00". With a `max` of
  // 250, "250" passes and "250.01" is refused.
  if (!/^\d{1,3}(\.\d{1,2})?$/.test(text) || !Number(text) || Number(text) > max) throw new Refusal(message)
  return text
}
function measurementIn(me: Person, data: Data): Omit<Measurement, keyof Row> {
  const recordDate = pastDay(data.recordDate, '请选择日期')
  const dateOfBirth = pastDay(data.dateOfBirth, '请选择年龄')
  // Equal days pass, so a measurement from the day of birth is accepted.
  if (dateOfBirth > recordDate) throw new Refusal('日期不能早于出生日期')
  return {
    personId: me.id,
    babyId: ownBaby(me, data.babyId).id,
    recordDate,
    dateOfBirth,
    heigth: numberIn(data.heigth, 250, '请填写正确的身高'),
    weight: numberIn(data.weight, 200, '请填写正确的体重'),
  } satisfies StoredFields<Children['POST /pmzBabyHtWtRecord/save' | 'POST /pmzBabyHtWtRecord/update']>
}
route('POST pmzBabyHtWtRecord/save', ({ me, data }) => void measurements.add(measurementIn(me, data)))
route('POST pmzBabyHtWtRecord/update', ({ me, data }) => {
  const { id, babyId } = requireOwn(measurements, data.id, me)
  // The stored `babyId` is spread last and replaces one from the request, so an update can't move
  // a measurement to another baby.
  measurements.change(id, measurementIn(me, { ...data, babyId }))
})
route(
  'POST pmzBabyHtWtRecord/delete',
  ({ me, data }) => void measurements.remove({ id: requireOwn(measurements, data.text, me).id }),
)
