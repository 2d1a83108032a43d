import type { Id } from '../values'
import type { BabyPeriod } from './diary'

/** How tall and heavy a baby was on one day. */
export interface Measurement {
  id: Id
  babyId: Id
  /** The day of the measurement: "2024-05-12". */
  recordDate?: string | null
  /** The baby's birthday, entered with each measurement: "2021-05-16". */
  dateOfBirth?: string | null
  /** The baby's age in words, written by the backend. */
  dateOfBirthText?: string | null
  /** In centimetres, as typed. */
  heigth?: string | null
  /** In kilograms, as typed. */
  weight?: string | null
}

/** What the form sends: everything is filled in. */
export interface MeasurementForm {
  babyId: Id
  recordDate: string
  dateOfBirth: string
  heigth: string
  weight: string
}

declare module 'contract' {
  interface Children {
    'POST /pmzBabyHtWtRecord/selectList': { ask: BabyPeriod; answer: Measurement[] }
    'POST /pmzBabyHtWtRecord/save': { ask: MeasurementForm; answer: null }
    'POST /pmzBabyHtWtRecord/update': { ask: MeasurementForm & { id: Id }; answer: null }
    /** Asked with the measurement's id as bare text. */
    'POST /pmzBabyHtWtRecord/delete': { ask: string; answer: null }
  }
}
