import type { Code, Id, Maybe } from '../values'

/** What is known of one person in the user's care. What nobody has answered is missing. */
export interface HealthAnswers {
  /** 1 on a new record; no page sets or shows it. */
  isDefault: number
  /** Its name in the dictionary of relations. */
  relation?: string
  name: string
  /** 1 male, 2 female. */
  sex: 1 | 2
  /** "1990-05-03T00:00:00" */
  birthDate: string
  mobile?: string
  /** Centimetres. */
  height?: number
  /** Kilograms. */
  weight?: number
  /** Centimetres. */
  waistNum?: number
  /** 1 yes. */
  isSmoke?: 0 | 1
  isWine?: 0 | 1
  /** 1 normal. */
  liverFunction?: 0 | 1
  renalFunction?: 0 | 1
  /** 0 single, 1 married, 2 other. */
  maritalStatus?: 0 | 1 | 2
  /** 0 no, 1 planned, 2 pregnant, 3 nursing. */
  isLactation?: 0 | 1 | 2 | 3
  /** Ids of the dictionary; `null` stands for none, an empty list for no answer. */
  chronicDisease: string[] | null
  familyHistoryDisease: string[] | null
  drugAllergy: string[] | null
  foodAllergy: string[] | null
  habit: string[]
}

type DictionaryAnswers = 'chronicDisease' | 'familyHistoryDisease' | 'drugAllergy' | 'foodAllergy' | 'habit'

/** What was never answered may come back as `null`, also within a list. */
export type HealthRecord = Maybe<Omit<HealthAnswers, DictionaryAnswers>> &
  Maybe<Record<DictionaryAnswers, (Id | null)[]>> & {
    id: Id
    /** Whose care the person is in. */
    userId: Id
    name: string
    age?: number | null
    bmi?: number | null
    /** The newest of each measurement; only in lists. */
    bloodGlucose?: number | null
    systolic?: number | null
    diastolic?: number | null
    heartRate?: number | null
  }

interface Measured {
  /** Id of the `HealthRecord`: a number, unless it has too many digits for one. */
  healthId: number | Id
  /** "2026-03-07" */
  recordTime: string
}
interface BodyForm extends Measured {
  /** Centimetres. */
  height: number
  /** Kilograms. */
  weight: number
}
interface GlucoseForm extends Measured {
  /** mmol/L */
  bloodGlucose: number
  /** 1 fasting, 2 two hours after a meal, 3 at any time. */
  type: 1 | 2 | 3
}
interface PressureForm extends Measured {
  /** mmHg */
  systolic: number
  diastolic: number
  /** Beats in a minute. */
  heartRate: number
}
interface HeartRateForm extends Measured {
  /** Beats in a minute. */
  heartRate: number
}

/** A measurement as it is read back, with what the backend tells of it. */
type Read<Form extends Measured, Told> = { id: Id } & Maybe<Form & Told>

/** `bodyStatus`: 1 thin, 2 normal, 3 overweight, 4 obese. */
export type BodyMeasurement = Read<BodyForm, { bmi: number; bodyStatus: 1 | 2 | 3 | 4 }>
/** `glucoseStatus`: 1 low, 2 normal, 3 raised, 4 high; only on the newest. */
export type GlucoseMeasurement = Read<GlucoseForm, { glucoseStatus: Code<1 | 2 | 3 | 4> }>
/** `bpStatus`: 1 low, 2 normal, 3 raised, 4 to 6 mild, moderate and severe hypertension. */
export type PressureMeasurement = Read<PressureForm, { bpStatus: 1 | 2 | 3 | 4 | 5 | 6 }>
/** `heartRateStatus`: a value of its dictionary; only on the newest. */
export type HeartRateMeasurement = Read<HeartRateForm, { heartRateStatus: number | string }>

/** Any of them. */
export type Measurement = BodyMeasurement & GlucoseMeasurement & PressureMeasurement & HeartRateMeasurement

/** The newest measurement, `null` before the first, and lists of the last ones. */
type MeasurementLists<Row, List extends string> = { latestRecord: Row | null } & Maybe<Record<List, Row[]>>

declare module 'contract' {
  interface Business {
    'GET zvra/healthRecord/list': {
      ask: { pageNum: number; pageSize: number }
      answer: { records?: HealthRecord[] | null }
    }
    'GET zvra/healthRecord/detail/:id': { answer: HealthRecord | null }
    /** A text in the answer tells the user that it worked, with these and with the measurements. */
    'POST zvra/healthRecord/save': { ask: HealthAnswers; answer: string | null }
    'POST zvra/healthRecord/update': { ask: HealthAnswers & { id: Id }; answer: string | null }
    'DELETE zvra/healthRecord/delete': { query: { id: Id }; answer: string | null }

    'POST zvra/bmiRecord/save': { ask: BodyForm; answer: string | null }
    'POST zvra/bmiRecord/update': { ask: BodyForm & { id: Id }; answer: string | null }
    'POST zvra/bloodGlucoseRecord/save': { ask: GlucoseForm; answer: string | null }
    'POST zvra/bloodGlucoseRecord/update': { ask: GlucoseForm & { id: Id }; answer: string | null }
    'POST zvra/bloodPressureRecord/save': { ask: PressureForm; answer: string | null }
    'POST zvra/bloodPressureRecord/update': { ask: PressureForm & { id: Id }; answer: string | null }
    'POST zvra/heartRateRecord/save': { ask: HeartRateForm; answer: string | null }
    'POST zvra/heartRateRecord/update': { ask: HeartRateForm & { id: Id }; answer: string | null }

    /** Of one `HealthRecord`, as are the others. */
    'GET zvra/bmiRecord/sevenList/:healthId': { answer: MeasurementLists<BodyMeasurement, 'sevenDayList'> }
    'GET zvra/bloodGlucoseRecord/sevenList/:healthId': {
      answer: MeasurementLists<
        GlucoseMeasurement,
        'randomSevenDayList' | 'fastingSevenDayList' | 'afterMealSevenDayList'
      >
    }
    'GET zvra/bloodPressureRecord/sevenList/:healthId': {
      answer: MeasurementLists<
        PressureMeasurement,
        'systolicSevenDayList' | 'diastolicSevenDayList' | 'heartRateSevenDayList'
      >
    }
    'GET zvra/heartRateRecord/sevenList/:healthId': {
      answer: MeasurementLists<HeartRateMeasurement, 'heartRateSevenDayList'>
    }
  }
}
