import { isIdNumber } from 'records/id-number'
import type { Rule, Rules } from '@/common/utils'
import type { Option } from '../pick/options'
import type { RegionFields } from '../region/regions'
import type { Fields } from './content'

export type Field<Form> = Extract<keyof Form, string>

export interface FormRow<Form extends object> extends Pick<Rule, 'pattern' | 'message1'>, RegionFields<Field<Form>> {
  field: Field<Form>
  /** The field for the picture of an identity card's back. */
  back?: Field<Form>
  label: string
  /** The kind of input, by default `text`. */
  kind?: keyof typeof placeholders
  /** For the kinds `options` and `chips`: the choices, or a function that loads them. */
  options?: Option[] | (() => Promise<Option[]>)
  /** The option at which the picker opens if there is no value. */
  start?: string | number
  /** The maximum number of characters, pictures or chips. */
  max?: number
  /** Whether the field is required. A string is the error message. */
  need?: boolean | string
  /** Whether the uploaded files are private, such as licences and certificates. */
  paper?: boolean
  /**
   * Whether the field is left out of drafts, like passwords and card numbers. By default, private files are left out.
   */
  secret?: boolean
  /** Fields that change together with this one, such as the id for a name. */
  linkedFields?: Field<Form>[]
  /** For a field with a record or a list of records: the fields of each record. In a list, the first is its name. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the records have fields of their own
  itemRows?: FormRow<any>[]
  removeQuestion?: string
  /** Whether a tap on an uploaded picture shows it instead of replacing it. */
  previews?: boolean
  /** The placeholder, or the text above chips and pictures. */
  hint?: string
  locked?: boolean
}

/** How the placeholder begins for each kind of input. */
const placeholders = {
  text: '请输入',
  area: '请输入',
  digits: '请输入',
  number: '请输入',
  phone: '请输入',
  options: '请选择',
  chips: '请选择',
  day: '请选择',
  month: '请选择',
  /** A date whose picker starts at a common year of birth. */
  birthday: '请选择',
  region: '请选择',
  /** The page lets the user choose the value, for example on a map. */
  own: '请选择',
  pictures: '请上传',
  /** Both sides of an identity card, as private files. */
  identity: '请上传',
  html: '请输入',
}
export const placeholderOf = ({ kind = 'text', locked }: Pick<FormRow<object>, 'kind' | 'locked'>) =>
  locked ? '' : placeholders[kind]

export const PHONE = /^1[3-9]\d{9}$/
export const ID_NUMBER = { test: isIdNumber }
export const identityNumber = {
  label: '身份证号',
  hint: '请输入本人身份证号',
  max: 18,
  need: true,
  secret: true,
  pattern: ID_NUMBER,
  message1: '身份证号有误，请核对',
} as const

export const contactPhone = {
  label: '联系电话',
  kind: 'phone',
  need: '请输入联系电话',
  pattern: PHONE,
  message1: '请输入正确联系电话',
} as const

export const fieldsOf = ({ field, back, names = [], codes = [], linkedFields = [] }: FormRow<Fields>) =>
  [field, back ?? [], names, codes, linkedFields].flat()

export const rulesOf = <Form extends object>(rows: FormRow<Form>[]) =>
  Object.fromEntries(
    rows.flatMap((row) => {
      const { field, back, label, need, pattern, message1 } = row
      const required = Boolean(need)
      if (back && need === true)
        return [
          [field, { required, message: '请上传身份证正面' }],
          [back, { required, message: '请上传身份证反面' }],
        ]
      const message = typeof need === 'string' ? need : placeholderOf(row) + label
      return [field, ...(back ? [back] : [])].map((name) => [name, { required, message, pattern, message1 }])
    }),
  ) as Rules<Form>
