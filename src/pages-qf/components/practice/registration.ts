import type { Department } from 'records/zvra/departments'
import type { FormRow } from '@/components/form/rows'

/** What providers tell of themselves; each kind of them a part of it. */
export interface Registration {
  name: string
  age: string
  /** "1" a man, "2" a woman. */
  sex: string
  politicalStatus: string
  workYears: string
  workAddress: string
  position: string
  education: string
  graduateSchool: string
  personalInfo: string
  personalImage: string
  licenseImage: string
  specialty: string
  serviceArea: string
  provinceId: string
  cityId: string
  areaId: string
  zvraKeshiDTO: Department[]
  /** Their names. */
  departmentName: string
}
type Row = FormRow<Registration>

export const politicalStatusColumns = [
  '中共党员',
  '中共预备党员',
  '共青团员',
  '民革党员',
  '民盟盟员',
  '民建会员',
  '民进会员',
  '农工党党员',
  '致公党党员',
  '九三学社社员',
  '台盟盟员',
  '无党派人士',
  '群众',
]
export const educationColumns = ['博士', '硕士', '本科', '大专', '中专', '高中', '初中及以下']

const sexes = [
  { text: '男', value: '1' },
  { text: '女', value: '2' },
]
/** What doctors and nurses are asked alike. */
export const name: Row = { field: 'name', label: '姓名', max: 20, need: true }
export const age: Row = { field: 'age', label: '年龄', kind: 'digits', max: 3, need: true }
export const sex: Row = { field: 'sex', label: '性别', kind: 'chips', options: sexes, need: true }
export const workAddress: Row = { field: 'workAddress', label: '现工作单位', max: 50, need: '请输入工作单位' }
export const position: Row = { field: 'position', label: '职务', max: 20, need: true }
export const education: Row = {
  field: 'education',
  label: '学历',
  kind: 'options',
  options: educationColumns,
  need: true,
}
export const graduateSchool: Row = { field: 'graduateSchool', label: '毕业院校', max: 50, need: true }
export const personalInfo: Row = { field: 'personalInfo', label: '个人简介', kind: 'area', max: 200, need: true }
export const personalImage: Row = {
  field: 'personalImage',
  label: '简介配图',
  kind: 'pictures',
  max: 1,
  ask: '确定删除？',
}
export const license = (label: string): Row => ({
  field: 'licenseImage',
  label,
  kind: 'pictures',
  max: 1,
  paper: true,
  ask: `确定删除${label}？`,
  need: true,
})
export const specialty: Row = { field: 'specialty', label: '专业擅长', kind: 'area', max: 200, need: true }
export const serviceArea: Row = {
  field: 'serviceArea',
  label: '选择服务地区',
  kind: 'region',
  need: '请选择服务地区',
  codes: ['provinceId', 'cityId', 'areaId'],
}
export const departments = (label: string, need: string | boolean): Row => ({
  field: 'departmentName',
  label,
  kind: 'own',
  need,
})
