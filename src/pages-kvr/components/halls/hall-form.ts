import type { MemorialHall } from 'contract/kvr/halls'
import { mayBeDeath } from 'records/kvr/death-date'
import { joined, t } from '@/common/translator'
import type { Rules } from '@/common/utils'
import { asSent, lackIn, type Spouse } from './spouses'

/** The form of a memorial hall. */
export interface HallForm extends Omit<MemorialHall, 'userId' | 'jstDeadId' | 'spouses'> {
  spouses: Spouse[]
}
export const newHall = (): HallForm => ({
  name: '',
  sex: 1,
  wangChen: '--',
  jiGuan: '',
  address: '',
  relation: '',
  wanLian: '',
  introduction: '',
  spouses: [],
})

export function hallRules(): Rules<HallForm> {
  const need = (label: string) => ({ required: true, message: joined(t('formValidation.requiredField'), label) })
  return {
    name: need(t('huaientang.name')),
    wangChen: { pattern: { test: mayBeDeath }, message1: t('huaientang.wrongDate') },
    jiGuan: need(t('huaientang.birthplace')),
    address: need(t('huaientang.address')),
    relation: need(t('huaientang.relationship')),
    introduction: need(t('huaientang.biography')),
  }
}

/** Converts the form for the request. Throws if a spouse's data are incomplete, which the rules don't check. */
export function hallAsSent({ spouses, ...hall }: HallForm, nameless: string) {
  const msg = lackIn(spouses, nameless)

  if (msg) throw { msg }
  const withoutDashes = (region: string) => region.replaceAll('-', '')
  return {
    ...hall,
    religion: '',
    jiGuan: withoutDashes(hall.jiGuan),
    address: withoutDashes(hall.address),
    wanLian: hall.wanLian || ',',
    spouses: spouses.map(asSent),
  } as const
}
