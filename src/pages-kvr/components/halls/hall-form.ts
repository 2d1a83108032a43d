/*
 * Holds the memorial hall form from its empty state to its request. `newHall` gives the starting
 * values, `hallRules` the checks of single fields, and `toHallRequest` checks the spouses, which
 * the rules leave out, before it converts the data.
 */
import type { MemorialHall } from 'contract/kvr/halls'
import { isPossibleDeathDate } from 'records/kvr/death-date'
import { joinTexts, t } from '@/common/translator'
import type { Rules } from '@/common/utils'
import { toSpouseRequest, spousesError, type Spouse } from './spouses'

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
  const required = (label: string) => ({ required: true, message: joinTexts(t('formValidation.requiredField'), label) })
  return {
    name: required(t('huaientang.name')),
    wangChen: { pattern: { test: isPossibleDeathDate }, message1: t('huaientang.wrongDate') },
    jiGuan: required(t('huaientang.birthplace')),
    address: required(t('huaientang.address')),
    relation: required(t('huaientang.relationship')),
    introduction: required(t('huaientang.biography')),
  }
}

/** Throws if the data of a spouse are invalid. */
export function toHallRequest({ spouses, ...hall }: HallForm, missingName: string) {
  const msg = spousesError(spouses, missingName)

  // Throws a plain object with `msg`, not an `Error`, so callers have to read `msg`.
  if (msg) throw { msg }
  const withoutDashes = (region: string) => region.replaceAll('-', '')
  // The changed fields must follow the spread to replace the form's values. A region `A-B-C`
  // becomes `ABC`, and a hall without a couplet sends a lone comma.
  return {
    ...hall,
    religion: '',
    jiGuan: withoutDashes(hall.jiGuan),
    address: withoutDashes(hall.address),
    wanLian: hall.wanLian || ',',
    spouses: spouses.map(toSpouseRequest),
  } as const
}
