import { isIdNumber } from 'records/id-number'
import type { Rule, Rules } from '@/common/utils'
import type { Option } from '../pick/options'
import type { RegionFields } from '../region/regions'
import type { Fields } from './content'

export type Field<Form> = Extract<keyof Form, string>

/** One row of a form, as `form-rows` draws it. */
export interface FormRow<Form extends object> extends Pick<Rule, 'pattern' | 'message1'>, RegionFields<Field<Form>> {
  field: Field<Form>
  /** Of an identity card its other side. */
  back?: Field<Form>
  label: string
  /** How it is filled in; typed text when nothing is said. */
  kind?: keyof typeof asks
  /** What `options` and `chips` offer, or what brings it. */
  options?: Option[] | (() => Promise<Option[]>)
  /** Where the wheel of `options` stands until one is chosen. */
  start?: string | number
  /** Most characters, pictures or chosen chips. */
  max?: number
  /** Marked with a star and checked by `rulesOf`; a text is what is said when it is missing. */
  need?: boolean | string
  /** Pictures of licences, certificates and the like: nobody but their owner opens them. */
  paper?: boolean
  /** Never stored on the phone: passwords, codes, identity and card numbers; papers unless it is `false`. */
  secret?: boolean
  /** Fields that change together with this one: ids behind a name, or what a switch controls. */
  with?: Field<Form>[]
  /** Of a list of records: the rows of each. The first one names it. */
  // eslint-disable-next-line @typescript-eslint/no-explicit-any -- the records have fields of their own
  rows?: FormRow<any>[]
  /** Asked before a picture is taken out. */
  ask?: string
  /** What the empty field says. */
  hint?: string
  /** Only to be read. */
  locked?: boolean
}

/** Every kind with what it asks for. */
const asks = {
  text: '请输入',
  area: '请输入',
  digits: '请输入',
  number: '请输入',
  phone: '请输入',
  options: '请选择',
  chips: '请选择',
  day: '请选择',
  month: '请选择',
  /** A day whose wheel opens amid most people's. */
  birthday: '请选择',
  region: '请选择',
  /** `form-rows` tells the page of the tap (`@open`), and the page chooses: on a map, on another page. */
  own: '请选择',
  pictures: '请上传',
  /** Both sides of an identity card, which nobody but its owner opens. */
  identity: '请上传',
  /** A text with markup. */
  html: '请输入',
}
export const ask = ({ kind = 'text', locked }: Pick<FormRow<object>, 'kind' | 'locked'>) => (locked ? '' : asks[kind])

export const PHONE = /^1[3-9]\d{9}$/
export const ID_NUMBER = { test: isIdNumber }
/** What a row for the number of one's own identity card has beside its field. */
export const identityNumber = {
  label: '身份证号',
  hint: '请输入本人身份证号',
  max: 18,
  need: true,
  secret: true,
  pattern: ID_NUMBER,
  message1: '身份证号有误，请核对',
} as const

/** What a row for the phone number of whoever can be asked has beside its field and its hint. */
export const contactPhone = {
  label: '联系电话',
  kind: 'phone',
  need: '请输入联系电话',
  pattern: PHONE,
  message1: '请输入正确联系电话',
} as const

/** All fields that a row fills in. */
export const fieldsOf = ({ field, back, names = [], codes = [], with: others = [] }: FormRow<Fields>) =>
  [field, back ?? [], names, codes, others].flat()

/** The rules that a form's rows already tell, in their order. */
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
      const message = typeof need === 'string' ? need : ask(row) + label
      return [field, ...(back ? [back] : [])].map((name) => [name, { required, message, pattern, message1 }])
    }),
  ) as Rules<Form>
