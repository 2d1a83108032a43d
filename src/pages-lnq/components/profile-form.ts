/*
 * Describes the forms for a profile and for partner criteria, and turns their values into request
 * data. Both forms hold a place as one `place` object, which `profileRequest` and `wishesRequest`
 * split into separate codes again. `profileRows` lists the inputs in order with their limits, and
 * `visibleRows` drops the row that doesn't apply to the current answers.
 */
import type { OwnProfile, PartnerCriteria } from 'contract/lnq/profiles'
import type { FormRow } from '@/components/form/rows'
import { educations, hasOrNot, houses, incomes, marriages, relations, yesNo } from './options'
import type { PlaceCodes } from './place-field.vue'

export type ProfileInput = Pick<
  OwnProfile,
  | 'headImage'
  | 'background'
  | 'declaration'
  | 'nationality'
  | 'height'
  | 'weight'
  | 'education'
  | 'school'
  | 'job'
  | 'income'
  | 'interest'
  | 'defect'
  | 'defectDesc'
  | 'marriage'
  | 'hasSiblings'
  | 'haveCar'
  | 'houseInfo'
  | 'mortgage'
  | 'relation'
  | 'contact'
  | 'wechatId'
>
export interface ProfileFields extends ProfileInput {
  place: PlaceCodes
}
/**
 * Has a `test` method like a regular expression, so it can serve as a row's `pattern`. Both limits
 * are allowed: `between(80, 250)` accepts "80" and "250". An empty text counts as 0 and other text
 * as NaN, so both fail there.
 */
const between = (min: number, max: number) => ({
  test: (text: string) => Number(text) >= min && Number(text) <= max,
})
/** Form rows for the profile of a user or a matchmaker's client. */
export const profileRows: FormRow<ProfileFields>[] = [
  { field: 'declaration', label: '社交宣言', kind: 'area', max: 15, hint: '请输入社交宣言' },
  { field: 'nationality', label: '民族', max: 20, hint: '请输入你的民族' },
  {
    field: 'height',
    label: '身高（cm）',
    kind: 'number',
    hint: '请输入身高',
    pattern: between(80, 250),
    message1: '身高请输入80-250之间',
  },
  {
    field: 'weight',
    label: '体重（kg）',
    kind: 'number',
    hint: '请输入体重',
    pattern: between(20, 300),
    message1: '体重请输入20-300之间',
  },
  { field: 'place', label: '现居地' },
  { field: 'education', label: '学历', kind: 'options', options: educations, hint: '请输入你的学历' },
  { field: 'school', label: '毕业院校', max: 40, hint: '院校名称' },
  { field: 'job', label: '职业', max: 30, hint: '职业名称' },
  { field: 'income', label: '月收入', kind: 'options', options: incomes, hint: '请选择月收入' },
  { field: 'interest', label: '兴趣爱好', kind: 'area', max: 30 },
  { field: 'defect', label: '身体是否有缺陷', kind: 'options', options: yesNo },
  { field: 'defectDesc', label: '缺陷描述', kind: 'area', max: 30, hint: '请详细描述。' },
  { field: 'marriage', label: '婚姻状况', kind: 'options', options: marriages },
  { field: 'hasSiblings', label: '是否有兄弟姐妹', kind: 'options', options: yesNo },
  { field: 'haveCar', label: '是否购车', kind: 'options', options: yesNo },
  { field: 'houseInfo', label: '房产信息', kind: 'options', options: houses },
  { field: 'mortgage', label: '有无房贷', kind: 'options', options: hasOrNot },
  { field: 'relation', label: '你是', kind: 'options', options: relations },
  { field: 'contact', label: '联系方式', max: 40, hint: '请输入你的联系方式' },
  { field: 'wechatId', label: '微信号', max: 40, hint: '请输入微信号' },
]
const [MIN_AGE, MAX_AGE] = [18, 90]
/** `initial` is the picker's default date. */
export function birthdayRange() {
  const now = new Date()
  const year = now.getFullYear()
  // On 15 June 2030 the range runs from 1 January 1940 to 15 June 2012, and the picker starts at
  // 2000-01-01. The last day belongs to users who turn 18 today. From 2019 on, the initial year
  // stays at 2000.
  return {
    from: new Date(year - MAX_AGE, 0, 1),
    to: new Date(year - MIN_AGE, now.getMonth(), now.getDate()),
    initial: `${Math.min(2000, year - MIN_AGE)}-01-01`,
  }
}
/**
 * The description is shown only if `defect` is 1, as a number or as text. Hiding the row doesn't
 * clear its value, so `profileRequest` still sends what the form holds.
 */
export const visibleRows = <Row extends { field: string }>(rows: Row[], { defect }: Pick<ProfileInput, 'defect'>) =>
  rows.filter(({ field }) => field !== 'defectDesc' || Number(defect) === 1)

/** Partner criteria as form fields. */
export interface Wishes extends Omit<PartnerCriteria, 'province' | 'city' | 'region' | 'regName'> {
  place: PlaceCodes
  minYear: number | null
  maxYear: number | null
  minHeight: number | null
  maxHeight: number | null
}
/**
 * A function instead of a constant, so that forms don't share and change the same object.
 */
export const emptyPlace = (): PlaceCodes => ({ province: '', city: '', region: '' })
export const emptyWishes = (): Wishes => ({
  place: emptyPlace(),
  minYear: null,
  maxYear: null,
  minHeight: null,
  maxHeight: null,
  education: '',
  income: '',
  haveCar: '',
  needHouse: '',
  hasSiblings: '',
  otherInfo: '',
})

/**
 * Form inputs may hold numbers as text: a height of "175" becomes 175, while an empty one or 0 is
 * sent as an empty text. An empty `mortgage` becomes null instead. The place codes go out under
 * two sets of names, which have to stay equal.
 */
export function profileRequest<Form extends ProfileFields>({ place, ...fields }: Form) {
  const { province, city, region } = place
  return {
    ...fields,
    height: Number(fields.height) || ('' as const),
    weight: Number(fields.weight) || ('' as const),
    mortgage: (Number(fields.mortgage) || null) as ProfileInput['mortgage'],
    province,
    city,
    region,
    provinceCode: province,
    cityCode: city,
    districtCode: region,
  }
}
/**
 * Choices are sent as text: 2 becomes "2", 0 stays "0", and null becomes empty. `texts` has to be
 * spread after `others` to replace the original values. Years and heights keep their type,
 * including null.
 */
export function wishesRequest({ place, ...others }: Wishes) {
  const codes = ['education', 'income', 'haveCar', 'needHouse', 'hasSiblings'] as const
  const texts = Object.fromEntries(codes.map((field) => [field, String(others[field] ?? '')]))
  return { ...others, ...texts, ...place }
}
