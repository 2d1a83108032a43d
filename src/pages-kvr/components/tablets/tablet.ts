import { mayBeDeath } from 'records/kvr/death-date'
import { joined, t } from '@/common/translator'
import type { Rules } from '@/common/utils'
import type { Memory } from '../halls/memory-form.vue'
import { lackIn, newSpouse } from '../halls/spouses'

/** The form of a tablet. */
export interface TabletRecord extends Memory {
  /** The generation, and the id of the father in the generation above. */
  seniority: string
  elderId: string
}
export const MAX_SPOUSES = 2
export const newTablet = (): TabletRecord => ({
  name: '',
  wangChen: '--',
  jiGuan: '',
  wanLian: '',
  seniority: '',
  elderId: '',
  introduction: '',
  spouses: [],
})

/**
 * The rules of the form. `isNew`: a couplet is required; `hasPlace`: a generation and, except in the first one, a
 * father.
 */
export function tabletRules(
  { seniority }: TabletRecord,
  { isNew = false, hasPlace = false } = {},
): Rules<TabletRecord> {
  const need = (message: string) => ({ required: true, message })
  const fill = t('formValidation.requiredField')
  return {
    name: need(joined(fill, t('huaientang.name'))),
    ...(hasPlace && { seniority: need('请填写辈分') }),
    ...(isNew && { wanLian: need('请填写挽联') }),
    ...(hasPlace && Number(seniority) !== 1 && { elderId: need('请选择父辈') }),
    jiGuan: need(joined(fill, t('huaientang.birthplace'))),
    introduction: need('请填写简介'),
    wangChen: { pattern: { test: mayBeDeath }, message1: t('huaientang.wrongDate') },
  }
}

/** Converts the form for the request. Throws if the data of the spouses are invalid, which the rules don't check. */
export function tabletAsSent({ name, wangChen, wanLian, introduction, spouses }: TabletRecord) {
  // The form limits the number of spouses, but another phone may have added one, too.
  const msg = spouses.length > MAX_SPOUSES ? '只能添加两个配偶' : lackIn(spouses, '请填写配偶姓名', '配偶')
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
