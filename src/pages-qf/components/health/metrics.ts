/*
 * Describes weight, blood sugar, blood pressure and heart rate as entries of one table, so that
 * their differences are data and not branches in the code. `metricOf` picks an entry,
 * `loadMeasurements` builds the request from its `record`, and its `lines` say which lists of the
 * reply to draw. `dayOf` and `dayLabels` turn the times of measurements into labels.
 */
import type { MedicalDictionary } from 'contract/zvra/dictionaries'
import type { HealthRecord, Measurement } from 'contract/zvra/health'
import { dataOf } from '@/common/responses'
import { requsetFrs } from '@/utils/requset'

type MetricField = keyof Pick<
  Measurement,
  'weight' | 'height' | 'bmi' | 'bloodGlucose' | 'systolic' | 'diastolic' | 'heartRate'
>
/**
 * A name can occur in two metrics: both blood pressure and heart rate read
 * `heartRateSevenDayList`, but from replies to different URLs.
 */
type ListName =
  | 'sevenDayList'
  | 'randomSevenDayList'
  | 'fastingSevenDayList'
  | 'afterMealSevenDayList'
  | 'systolicSevenDayList'
  | 'diastolicSevenDayList'
  | 'heartRateSevenDayList'
/**
 * Any list can be missing or null, so check before reading one.
 */
export type MetricLists = { latestRecord?: Measurement | null } & { [name in ListName]?: Measurement[] | null }
/**
 * One curve of a chart: `list` picks the array in the reply, `value` the number in each of its
 * measurements. The three blood sugar lines read the same field from three lists.
 */
interface Line {
  list: ListName
  value: MetricField
  name: string
  color: string
}
interface Metric {
  type: 'weight' | 'bloodSugar' | 'bloodPressure' | 'heartRate'
  title: string
  /** Part of the request's URL. */
  record: 'bmiRecord' | 'bloodGlucoseRecord' | 'bloodPressureRecord' | 'heartRateRecord'
  values: { field: MetricField; label: string }[]
  status: 'bodyStatus' | 'glucoseStatus' | 'bpStatus' | 'heartRateStatus'
  /** Id of the backend's list with a headline and advice for each status. */
  advice: MedicalDictionary
  /**
   * Names of the levels from low to high. Heart rate has none, so an empty list must be accepted.
   */
  scale: string[]
  lines: Line[]
  /** Shown if there are no measurements. */
  emptyText: [title: string, text: string]
  /** Advice for people whose values the backend doesn't rate, such as children and pregnant women. */
  withoutStatus: string
  /** Short advice, shown on the overview. */
  note: string
  /**
   * Must cope with a record that lacks any of its fields.
   */
  valueText(record: Partial<HealthRecord>): string | number
}
/**
 * Ends with a full stop, so that a metric can append sentences of its own.
 */
const ASK_DOCTOR = '参考范围不适用于未成年人和孕妇，测量值请由医生判断。'
const [ORANGE, GREEN, BLUE] = ['#FF9500', '#34C759', '#007AFF']

/**
 * The first entry is also the fallback of `metricOf`, so the order matters. The `advice` ids are
 * strings because they exceed 2^53, beyond which a JavaScript number can lose its last digits.
 */
export const metrics: Metric[] = [
  {
    type: 'weight',
    title: '体重',
    record: 'bmiRecord',
    values: [
      { field: 'weight', label: '体重(kg)' },
      { field: 'bmi', label: 'BMI' },
    ],
    status: 'bodyStatus',
    advice: '2652198132416512130',
    scale: ['偏瘦', '正常', '超重', '肥胖'],
    lines: [{ list: 'sevenDayList', value: 'weight', name: '体重', color: ORANGE }],
    emptyText: ['还没有您的BMI记录', '录入您的体重身高数据，看看健康顾问怎么说'],
    withoutStatus: ASK_DOCTOR + '80岁以上的老人即使偏重，也不要自行减重。',
    note: '保持健康，从管理体重开始',
    // `||` instead of `??` makes 0 count as not measured, too.
    valueText: ({ weight }) => weight || '--',
  },
  {
    type: 'bloodSugar',
    title: '血糖',
    record: 'bloodGlucoseRecord',
    values: [{ field: 'bloodGlucose', label: '血糖(mmol/L)' }],
    status: 'glucoseStatus',
    advice: '2652198132416512131',
    scale: ['偏低', '正常', '偏高', '高血糖'],
    lines: [
      { list: 'randomSevenDayList', value: 'bloodGlucose', name: '随机', color: ORANGE },
      { list: 'fastingSevenDayList', value: 'bloodGlucose', name: '空腹', color: GREEN },
      { list: 'afterMealSevenDayList', value: 'bloodGlucose', name: '餐后2h', color: BLUE },
    ],
    emptyText: ['还没有您的血糖记录', '录入您的血糖数据，掌握健康趋势'],
    withoutStatus: ASK_DOCTOR,
    note: '规范记录掌握血糖变化规律',
    valueText: ({ bloodGlucose }) => bloodGlucose || '--',
  },
  {
    type: 'bloodPressure',
    title: '血压',
    record: 'bloodPressureRecord',
    values: [
      { field: 'systolic', label: '收缩压(mmHg)' },
      { field: 'diastolic', label: '舒张压(mmHg)' },
      { field: 'heartRate', label: '心率(次/分)' },
    ],
    status: 'bpStatus',
    advice: '2652198132416512132',
    scale: ['偏低', '正常', '偏高血压', '轻度高', '中度高', '重度高'],
    lines: [
      { list: 'heartRateSevenDayList', value: 'heartRate', name: '心率', color: BLUE },
      { list: 'diastolicSevenDayList', value: 'diastolic', name: '舒张压', color: GREEN },
      { list: 'systolicSevenDayList', value: 'systolic', name: '收缩压', color: ORANGE },
    ],
    emptyText: ['还没有您的血压记录', '录入您的血压数据，看看健康顾问怎么说'],
    withoutStatus:
      ASK_DOCTOR + '孕妇血压达到140/90，请当天就医；达到160/110，或者头痛剧烈、看东西模糊、上腹部疼痛，请马上去医院。',
    note: '定时监测利于改善血压控制',
    // 120 and 80 give "120/80", and 120 alone gives "120/--". Without a systolic value the result
    // is "--", even if there is a diastolic one.
    valueText: ({ systolic, diastolic }) => (systolic ? `${systolic}/${diastolic || '--'}` : '--'),
  },
  {
    type: 'heartRate',
    title: '心率',
    record: 'heartRateRecord',
    values: [{ field: 'heartRate', label: '心率(次/分)' }],
    status: 'heartRateStatus',
    advice: '2652198132416512133',
    scale: [],
    lines: [{ list: 'heartRateSevenDayList', value: 'heartRate', name: '心率范围', color: BLUE }],
    emptyText: ['还没有您的心率记录', '录入您的心率数据，看看健康顾问怎么说'],
    withoutStatus: ASK_DOCTOR + '如有胸痛、喘不上气、嘴唇发紫或晕倒，请立即拨打120。',
    note: '监测心率，关注心脏健康',
    valueText: ({ heartRate }) => heartRate || '--',
  },
]
/**
 * A reply without data becomes {}, as does a missing id, so callers only have to check the single
 * lists. A failed request rejects.
 */
export async function loadMeasurements({ record }: Metric, healthId: string): Promise<MetricLists> {
  if (!healthId) return {}
  return dataOf(await requsetFrs({ url: `zvra/${record}/sevenList/${healthId}`, method: 'GET' })) ?? {}
}
/**
 * Accepts any value, such as a missing page parameter. An unknown type gives the weight entry.
 */
export const metricOf = (type: unknown) => metrics.find((metric) => metric.type === type) ?? metrics[0]

/**
 * The order differs from that of the blood sugar `lines`, so an index into one doesn't fit the
 * other.
 */
export const glucoseTypes = [
  { text: '空腹', value: 1 },
  { text: '餐后2h', value: 2 },
  { text: '随机', value: 3 },
]

export const dayOf = ({ recordTime }: Measurement) => recordTime ?? ''
/** Returns labels such as "7日" for "2026-03-07". */
export function dayLabels(days: string[]): string[] {
  // The year is kept, so March 2025 and March 2026 count as two months.
  const months = days.map((day) => day.slice(0, 7))
  const hasSeveralMonths = new Set(months).size > 1
  return days.map((day, index) => {
    const [, month, date] = day.split('-').map(Number)
    // Text that isn't a plain date is returned as it is: '' has no third part, and a time after
    // the day makes `date` NaN.
    if (!date) return day
    // For the first day `months[-1]` is undefined, so it gets its month whenever there are
    // several.
    return `${date}日` + (hasSeveralMonths && months[index] !== months[index - 1] ? `\n${month}月` : '')
  })
}
