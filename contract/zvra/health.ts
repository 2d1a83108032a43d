import type { Code, Id, Maybe } from '../values'

/** Form for a health record. Unanswered questions are missing or empty lists. */
export interface HealthAnswers {
  /** 1 for new records. Not used by the app, only sent back unchanged. */
  isDefault: number
  /** Relationship to the user, such as "父亲". */
  relation?: string
  name: string
  /** 1 male, 2 female. */
  sex: 1 | 2
  /** Such as "1990-05-03T00:00:00". */
  birthDate: string
  mobile?: string
  /** In cm. */
  height?: number
  /** In kg. */
  weight?: number
  /** Waist size, in cm. */
  waistNum?: number
  /** 1 for yes. */
  isSmoke?: 0 | 1
  isWine?: 0 | 1
  /** 1 if normal. */
  liverFunction?: 0 | 1
  renalFunction?: 0 | 1
  /** 0 single, 1 married, 2 other. */
  maritalStatus?: 0 | 1 | 2
  /** Pregnancy: 0 no, 1 planned, 2 pregnant, 3 breastfeeding. */
  isLactation?: 0 | 1 | 2 | 3
  /** Ids of the chosen options. `null` means "none", an empty list means no answer. */
  chronicDisease: string[] | null
  familyHistoryDisease: string[] | null
  drugAllergy: string[] | null
  foodAllergy: string[] | null
  habit: string[]
}

type DictionaryAnswers = 'chronicDisease' | 'familyHistoryDisease' | 'drugAllergy' | 'foodAllergy' | 'habit'

export type HealthRecord = Maybe<Omit<HealthAnswers, DictionaryAnswers>> &
  Maybe<Record<DictionaryAnswers, (Id | null)[]>> & {
    id: Id
    /** The user who has created the record. */
    userId: Id
    name: string
    age?: number | null
    bmi?: number | null
    /** Latest blood glucose, in mmol/L. */
    bloodGlucose?: number | null
    /** Latest systolic blood pressure, in mmHg. */
    systolic?: number | null
    /** Latest diastolic blood pressure, in mmHg. */
    diastolic?: number | null
    /** From the latest measurement of heart rate or blood pressure, in beats per minute. */
    heartRate?: number | null
  }

interface MeasurementForm {
  /** A string if the id is too long for a JavaScript number. */
  healthId: number | Id
  /** Such as "2026-03-07". */
  recordTime: string
}
interface BodyForm extends MeasurementForm {
  /** In cm. */
  height: number
  /** In kg. */
  weight: number
}
interface GlucoseForm extends MeasurementForm {
  /** In mmol/L. */
  bloodGlucose: number
  /** 1 fasting, 2 two hours after a meal, 3 random. */
  type: 1 | 2 | 3
}
interface PressureForm extends MeasurementForm {
  /** In mmHg. */
  systolic: number
  diastolic: number
  /** Beats per minute. */
  heartRate: number
}
interface HeartRateForm extends MeasurementForm {
  /** Beats per minute. */
  heartRate: number
}

/** A saved measurement, with values that the backend calculates from it. */
type WithResults<Form extends MeasurementForm, Calculated> = { id: Id } & Maybe<Form & Calculated>

/** `bodyStatus`: 1 underweight, 2 normal, 3 overweight, 4 obese. */
export type BodyMeasurement = WithResults<BodyForm, { bmi: number; bodyStatus: 1 | 2 | 3 | 4 }>
/** `glucoseStatus`: 1 low, 2 normal, 3 raised, 4 high. */
export type GlucoseMeasurement = WithResults<GlucoseForm, { glucoseStatus: Code<1 | 2 | 3 | 4> }>
/** `bpStatus`: 1 low, 2 normal, 3 raised, 4 to 6 mild, moderate and severe hypertension. */
export type PressureMeasurement = WithResults<PressureForm, { bpStatus: 1 | 2 | 3 | 4 | 5 | 6 }>
/** `heartRateStatus` selects the advice for the user. */
export type HeartRateMeasurement = WithResults<HeartRateForm, { heartRateStatus: number | string }>

export type Measurement = BodyMeasurement & GlucoseMeasurement & PressureMeasurement & HeartRateMeasurement

type MeasurementLists<Row, List extends string> = { latestRecord: Row | null } & Maybe<Record<List, Row[]>>

declare module 'contract' {
  interface Business {
    'GET zvra/healthRecord/list': {
      request: { pageNum: number; pageSize: number }
      response: { records?: HealthRecord[] | null }
    }
    'GET zvra/healthRecord/detail/:id': { response: HealthRecord | null }
    /** Returns a message for the user, as do the POST and DELETE requests below. */
    'POST zvra/healthRecord/save': { request: HealthAnswers; response: string | null }
    'POST zvra/healthRecord/update': { request: HealthAnswers & { id: Id }; response: string | null }
    'DELETE zvra/healthRecord/delete': { query: { id: Id }; response: string | null }

    'POST zvra/bmiRecord/save': { request: BodyForm; response: string | null }
    'POST zvra/bmiRecord/update': { request: BodyForm & { id: Id }; response: string | null }
    'POST zvra/bloodGlucoseRecord/save': { request: GlucoseForm; response: string | null }
    'POST zvra/bloodGlucoseRecord/update': { request: GlucoseForm & { id: Id }; response: string | null }
    'POST zvra/bloodPressureRecord/save': { request: PressureForm; response: string | null }
    'POST zvra/bloodPressureRecord/update': { request: PressureForm & { id: Id }; response: string | null }
    'POST zvra/heartRateRecord/save': { request: HeartRateForm; response: string | null }
    'POST zvra/heartRateRecord/update': { request: HeartRateForm & { id: Id }; response: string | null }

    'GET zvra/bmiRecord/sevenList/:healthId': { response: MeasurementLists<BodyMeasurement, 'sevenDayList'> }
    'GET zvra/bloodGlucoseRecord/sevenList/:healthId': {
      response: MeasurementLists<
        GlucoseMeasurement,
        'randomSevenDayList' | 'fastingSevenDayList' | 'afterMealSevenDayList'
      >
    }
    'GET zvra/bloodPressureRecord/sevenList/:healthId': {
      response: MeasurementLists<
        PressureMeasurement,
        'systolicSevenDayList' | 'diastolicSevenDayList' | 'heartRateSevenDayList'
      >
    }
    'GET zvra/heartRateRecord/sevenList/:healthId': {
      response: MeasurementLists<HeartRateMeasurement, 'heartRateSevenDayList'>
    }
  }
}
