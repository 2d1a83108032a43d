import { isPossibleDeathDate } from 'records/kvr/death-date'
import { joinTexts, t } from '@/common/translator'
import type { Rules } from '@/common/utils'
import type { DeceasedForm } from '../halls/deceased-form.vue'
import { spousesError, newSpouse } from '../halls/spouses'

export interface TabletFields extends DeceasedForm {
  /** `seniority` is the generation, `elderId` the father's id. */
  seniority: string
  elderId: string
}
export const MAX_SPOUSES = 2
export const newTablet = (): TabletFields => ({
  name: '',
  wangChen: '--',
  jiGuan: '',
  wanLian: '',
  seniority: '',
  elderId: '',
  introduction: '',
  spouses: [],
})

export function tabletRules(
  { seniority }: TabletFields,
  { isNew = false, hasGeneration = false } = {},
): Rules<TabletFields> {
  const required = (message: string) => ({ required: true, message })
  const fill = t('formValidation.requiredField')
  return {
    name: required(joinTexts(fill, t('huaientang.name'))),
    ...(hasGeneration && { seniority: required('请填写辈分') }),
    ...(isNew && { wanLian: required('请填写挽联') }),
    ...(hasGeneration && Number(seniority) !== 1 && { elderId: required('请选择父辈') }),
    jiGuan: required(joinTexts(fill, t('huaientang.birthplace'))),
    introduction: required('请填写简介'),
    wangChen: { pattern: { test: isPossibleDeathDate }, message1: t('huaientang.wrongDate') },
  }
}

/** Throws if there are too many spouses or their data are invalid. */
export function toTabletRequest({ name, wangChen, wanLian, introduction, spouses }: TabletFields) {
  // The form limits the number of spouses, but another phone may have added one, too.
  const msg = spouses.length > MAX_SPOUSES ? '只能添加两个配偶' : spousesError(spouses, '请填写配偶姓名', '配偶')
  if (msg) throw { msg }
  const [first = newSpouse(), second = newSpouse()] = spouses
  const texts = {
    name,
    death: wangChen,
    wanLian,
    introduction,
    spouseName: first.name,
    spouseDate: first.wangChen,
    spouseIntroduction: first.introduction,
    spouseName1: second.name,
    spouseDate1: second.wangChen,
    spouseIntroduction1: second.introduction,
  }
  return { texts, first, second }
}
