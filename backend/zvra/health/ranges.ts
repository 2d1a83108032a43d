import type { HealthAnswers, Measurement } from 'contract/zvra/health'
import { FASTING } from 'records/zvra/health'

/** Returns 1 for a value below all limits, 2 from the first limit on, and so on. */
const grade = (value: number, limits: number[]) => 1 + limits.filter((limit) => value >= limit).length

export const bmiOf = ({ height, weight }: Pick<Measurement, 'height' | 'weight'>) =>
  height && weight ? Math.round((weight / (height / 100) ** 2) * 10) / 10 : undefined

const VERY_OLD = 80
/**
 * Limits from the standard WS/T 428-2013: thin, normal, overweight, obese. From 80 years on, 22 to 26.9 is healthy
 * (中国高龄老年人体质指数适宜范围与体重管理指南, 2023). Higher values get no status then, as its advice is to lose weight.
 */
function bodyStatus(bmi: number, age: number) {
  if (age < VERY_OLD) return grade(bmi, [18.5, 24, 28])
  return bmi < 27 ? grade(bmi, [22]) : undefined
}

/**
 * Limits from 中国2型糖尿病防治指南 (2020), in mmol/L: low, normal, raised, diabetic. Random measurements use the limits for
 * two hours after a meal.
 */
const glucoseStatus = (value: number, type: Measurement['type']) =>
  grade(value, type === FASTING ? [3.9, 6.1, 7] : [3.9, 7.8, 11.1])

/**
 * Returns 1 for low blood pressure, 2 normal, 3 high normal, 4 to 6 hypertension. Limits from 中国高血压防治指南 (2018), in
 * mmHg.
 */
function bpStatus(systolic: number, diastolic: number): number {
  const high = Math.max(grade(systolic, [120, 140, 160, 180]), grade(diastolic, [80, 90, 100, 110]))
  return high === 1 && (systolic < 90 || diastolic < 60) ? 1 : high + 1
}

/** Resting heart rate of adults, in beats per minute: slow, normal, fast. */
const heartRateStatus = (value: number) => (value < 60 ? 1 : value > 100 ? 3 : 2)

const ADULT = 18
const PREGNANT = 2
/** Blood glucose that is dangerous for everybody: low, diabetic. */
const URGENT_GLUCOSE = [1, 4]
/**
 * Adds the BMI and whether the values are normal. Other limits apply to children and pregnant women, so they only get a
 * status if it is urgent.
 */
export function withStatus(
  measurement: Measurement,
  { age, isLactation }: { age: number } & Pick<HealthAnswers, 'isLactation'>,
): Measurement {
  const bmi = bmiOf(measurement)
  const { bloodGlucose, type, systolic, diastolic, heartRate } = measurement
  const withBmi = { ...measurement, bmi }
  if (age < ADULT || isLactation === PREGNANT) {
    const status = bloodGlucose && glucoseStatus(bloodGlucose, type)
    return status && URGENT_GLUCOSE.includes(status) ? ({ ...withBmi, glucoseStatus: status } as Measurement) : withBmi
  }
  return {
    ...withBmi,
    bodyStatus: bmi && bodyStatus(bmi, age),
    glucoseStatus: bloodGlucose && glucoseStatus(bloodGlucose, type),
    bpStatus: systolic && diastolic && bpStatus(systolic, diastolic),
    heartRateStatus: heartRate && heartRateStatus(heartRate),
  } as Measurement
}
