import type { OwnProfile, PartnerCriteria } from 'contract/lnq/profiles'
import type { FormRow } from '@/components/form/rows'
import { educations, hasOrNot, houses, incomes, marriages, relations, yesNo } from './options'
import type { Codes } from './place-field.vue'

/** The form's fields, with the backend's names. */
export type Told = Pick<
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
export interface ProfileFields extends Told {
  place: Codes
}
const between = (least: number, most: number) => ({
  test: (text: string) => Number(text) >= least && Number(text) <= most,
})
/** The profile fields of a user or a matchmaker's client. */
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
const [YOUNGEST, OLDEST] = [18, 90]
/** The range of birthdays, and the default of the picker. */
export function birthdays() {
  const now = new Date()
  const year = now.getFullYear()
  return {
    from: new Date(year - OLDEST, 0, 1),
    to: new Date(year - YOUNGEST, now.getMonth(), now.getDate()),
    first: `${Math.min(2000, year - YOUNGEST)}-01-01`,
  }
}
/** Leaves out rows that don't apply to the current answers. */
export const rowsFor = <Row extends { field: string }>(rows: Row[], { defect }: Pick<Told, 'defect'>) =>
  rows.filter(({ field }) => field !== 'defectDesc' || Number(defect) === 1)

/** Partner criteria in the format of a form. */
export interface Wishes extends Omit<PartnerCriteria, 'province' | 'city' | 'region' | 'regName'> {
  place: Codes
  minYear: number | null
  maxYear: number | null
  minHeight: number | null
  maxHeight: number | null
}
export const noPlace = (): Codes => ({ province: '', city: '', region: '' })
export const noWishes = (): Wishes => ({
  place: noPlace(),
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

/** Converts a profile for the request. */
export function sentProfile<Form extends ProfileFields>({ place, ...told }: Form) {
  const { province, city, region } = place
  return {
    ...told,
    height: Number(told.height) || ('' as const),
    weight: Number(told.weight) || ('' as const),
    mortgage: (Number(told.mortgage) || null) as Told['mortgage'],
    province,
    city,
    region,
    provinceCode: province,
    cityCode: city,
    districtCode: region,
  }
}
export function sentWishes({ place, ...others }: Wishes) {
  const codes = ['education', 'income', 'haveCar', 'needHouse', 'hasSiblings'] as const
  const texts = Object.fromEntries(codes.map((field) => [field, String(others[field] ?? '')]))
  return { ...others, ...texts, ...place }
}
