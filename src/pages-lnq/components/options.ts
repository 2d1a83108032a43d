import type { PartnerCriteria } from 'contract/lnq/profiles'

export interface Choice {
  text: string
  value: number
}
const choices = (...texts: string[]): Choice[] => texts.map((text, index) => ({ text, value: index + 1 }))

/** The `value` of an option is the backend's code, starting at 1. */
export const genders = choices('男', '女')
export const educations = choices('高中及以下', '大专', '本科', '本科及以上')
export const incomes = choices('8000以下', '8000-15000', '15000-30000', '30000-60000', '60000元以上')
export const marriages = choices('未婚', '离异未育', '离异已育')
export const houses = choices('父母同住', '已有婚房', '准备购买', '不考虑买')
export const relations = choices('本人', '父亲', '母亲')
export const yesNo = choices('是', '否')
export const hasOrNot = choices('有', '无')

export const orAny = (options: Choice[]) => [{ text: '不限', value: '' as const }, ...options]

/** Returns an empty string for a missing or unknown code. */
export const labelOf = (options: Choice[], code: unknown) =>
  options.find(({ value }) => value === Number(code))?.text ?? ''

/** Returns "25岁~32岁", "25岁以上" or "32岁以下", or an empty string without limits. */
function range(min: unknown, max: unknown, unit: string) {
  if (Number(min) && Number(max)) return `${Number(min)}${unit}~${Number(max)}${unit}`
  if (Number(min)) return `${Number(min)}${unit}以上`
  return Number(max) ? `${Number(max)}${unit}以下` : ''
}

/** Returns partner criteria for display. Missing ones are empty strings. */
export function wishTexts(wishes: PartnerCriteria) {
  const others = [
    wishes.income && `月收入${labelOf(incomes, wishes.income) || '暂无要求'}`,
    Number(wishes.haveCar) === 1 && '有车',
    Number(wishes.needHouse) === 1 && '需要婚房',
    { 1: '有兄弟姐妹', 2: '独生子女' }[Number(wishes.hasSiblings)],
    wishes.otherInfo,
  ]
  return {
    age: range(wishes.minYear, wishes.maxYear, '岁'),
    height: range(wishes.minHeight, wishes.maxHeight, 'cm'),
    place: (wishes.regName ?? '').replace('市辖区', ''),
    education: labelOf(educations, wishes.education),
    others: others.filter(Boolean).join('，'),
  }
}
