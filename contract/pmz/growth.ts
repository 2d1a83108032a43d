import type { Id } from '../values'
import type { BabyPeriod } from './diary'

/** Height and weight of a baby. */
export interface Measurement {
  id: Id
  babyId: Id
  /** Day of the measurement, such as "2024-05-12". */
  recordDate?: string | null
  /** The baby's birthday, such as "2021-05-16". */
  dateOfBirth?: string | null
  /** The baby's age on the day of the measurement, formatted for display. */
  dateOfBirthText?: string | null
  /** In cm, as typed. */
  heigth?: string | null
  /** In kg, as typed. */
  weight?: string | null
}

export interface MeasurementForm {
  babyId: Id
  recordDate: string
  dateOfBirth: string
  heigth: string
  weight: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyHtWtRecord/selectList': { request: BabyPeriod; response: Measurement[] }
    'POST /pmzBabyHtWtRecord/save': { request: MeasurementForm; response: null }
    'POST /pmzBabyHtWtRecord/update': { request: MeasurementForm & { id: Id }; response: null }
    /** The request body is the id of the measurement as a plain string. */
    'POST /pmzBabyHtWtRecord/delete': { request: string; response: null }
  }
}
