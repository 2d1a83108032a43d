import type { PartnerCriteria } from 'contract/lnq/profiles'

export interface Choice {
  text: string
  value: number
}
const choices = (...texts: string[]): Choice[] => texts.map((text, index) => ({ text, value: index + 1 }))

/** Choices in a profile, by the backend's codes. */
export const genders = choices('男', '女')
export const educations = choices('高中及以下', '大专', '本科', '本科及以上')
export const incomes = choices('8000以下', '8000-15000', '15000-30000', '30000-60000', '60000元以上')
export const marriages = choices('未婚', '离异未育', '离异已育')
export const houses = choices('父母同住', '已有婚房', '准备购买', '不考虑买')
export const relations = choices('本人', '父亲', '母亲')
export const yesNo = choices('是', '否')
export const hasOrNot = choices('有', '无')

/** Returns the choices with "any" as the first one. */
export const orAny = (options: Choice[]) => [{ text: '不限', value: '' as const }, ...options]

/** The text of a code; empty if it is missing or unknown. */
export const labelOf = (options: Choice[], code: unknown) =>
  options.find(({ value }) => value === Number(code))?.text ?? ''

/** "25岁~32岁", "25岁以上", "32岁以下" */
function range(least: unknown, most: unknown, unit: string) {
  const [from, to] = [Number(least), Number(most)]
  if (from && to) return `${from}${unit}~${to}${unit}`
  if (from) return `${from}${unit}以上`
  return to ? `${to}${unit}以下` : ''
}

/** Returns partner criteria as texts. The texts of missing criteria are empty. */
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
