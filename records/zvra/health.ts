/** 1 低 … as the scales of the metrics count; children have none, the ranges are those of adults. */
type Status = number | null

/** What is known of one person in the user's care. What nobody has answered is missing. */
export interface HealthAnswers {
  relation?: string
  name: string
  sex: 1 | 2
  /** "1990-05-03T00:00:00" */
  birthDate: string
  mobile?: string
  height?: number
  weight?: number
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
export interface HealthRecord extends HealthAnswers {
  id: string
  age: number
  /** The newest of each measurement. */
  bmi?: number
  bloodGlucose?: number
  systolic?: number
  diastolic?: number
  heartRate?: number
}

/** When a measurement of blood glucose was taken. */
export const [FASTING, AFTER_MEAL, RANDOM] = [1, 2, 3] as const

export interface Measurement {
  id: string
  healthId: string
  /** "2026-03-07" */
  recordTime: string
  height?: number
  weight?: number
  bmi?: number
  bodyStatus?: Status
  bloodGlucose?: number
  type?: typeof FASTING | typeof AFTER_MEAL | typeof RANDOM
  glucoseStatus?: Status
  systolic?: number
  diastolic?: number
  bpStatus?: Status
  heartRate?: number
  heartRateStatus?: Status
}
/** The newest measurement, and lists of the last ones, from old to new. */
export type MeasurementLists = { latestRecord: Measurement | null } & Record<string, Measurement[]>
