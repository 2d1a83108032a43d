/*
 * Defines the rows of the registration forms in one place, so that forms can be put together from
 * shared pieces. Rows that don't vary are constants; those whose label, field or need differs
 * between forms are functions. A row's `field` names the property of `Registration` it edits, and
 * `codes` and `linkedFields` name further properties that belong to it.
 */
import type { Department } from 'contract/zvra/departments'
import type { DoctorRegistration, NurseRegistration } from 'contract/zvra/providers'
import { EDUCATIONS } from 'records/zvra/providers'
import type { FormRow } from '@/components/form/rows'

/** The fields of all registration forms. Doctors and nurses use different ones. */
export interface Registration
  extends Omit<DoctorRegistration, 'sex' | 'zvraKeshiDTO'>, Omit<NurseRegistration, 'sex' | 'zvraKeshiDTO'> {
  /**
   * '' allows a form in which nothing has been chosen yet.
   */
  sex: NurseRegistration['sex'] | ''
  zvraKeshiDTO: Department[]
}
type Row = FormRow<Registration>

const sexes = [
  { text: '男', value: '1' },
  { text: '女', value: '2' },
]
export const name: Row = { field: 'name', label: '姓名', max: 20, need: true }
export const age: Row = { field: 'age', label: '年龄', kind: 'digits', max: 3, need: true }
export const sex: Row = { field: 'sex', label: '性别', kind: 'chips', options: sexes, need: true }
export const workAddress: Row = { field: 'workAddress', label: '现工作单位', max: 50, need: '请输入工作单位' }
export const position: Row = { field: 'position', label: '职务', max: 20, need: true }
export const education: Row = {
  field: 'education',
  label: '学历',
  kind: 'options',
  options: EDUCATIONS,
  need: true,
}
export const graduateSchool: Row = { field: 'graduateSchool', label: '毕业院校', max: 50, need: true }
export const personalInfo: Row = { field: 'personalInfo', label: '个人简介', kind: 'area', max: 200, need: true }
/**
 * Has no `need`, unlike the picture in `license`.
 */
export const personalImage: Row = {
  field: 'personalImage',
  label: '简介配图',
  kind: 'pictures',
  max: 1,
  removeQuestion: '确定删除？',
  previews: true,
}
/**
 * The label is also part of the question before removal, so it should be a short noun.
 */
export const license = (label: string): Row => ({
  field: 'licenseImage',
  label,
  kind: 'pictures',
  max: 1,
  paper: true,
  removeQuestion: `确定删除${label}？`,
  previews: true,
  need: true,
})
export const specialty: Row = { field: 'specialty', label: '专业擅长', kind: 'area', max: 200, need: true }
/**
 * The caller chooses the property for the address, but the codes use the same three properties in
 * both cases.
 */
export const serviceArea = (field: 'serviceArea' | 'fuwuAddress'): Row => ({
  field,
  label: '选择服务地区',
  kind: 'region',
  need: '请选择服务地区',
  codes: ['provinceId', 'cityId', 'areaId'],
})
/**
 * The row's own field is the text with the names. The departments themselves are in
 * `zvraKeshiDTO`, which is linked because the two belong to one choice.
 */
export const departments = (label: string, need: string | boolean): Row => ({
  field: 'departmentName',
  label,
  kind: 'own',
  need,
  linkedFields: ['zvraKeshiDTO'],
})
