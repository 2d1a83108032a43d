/*
 * Describes the form for an ancestral hall as rows, one for each field of `AncestralForm`. Texts
 * are translated on each call, not once at import. Each row's `need` joins its hint with its
 * label, so the two always match.
 */
import type { AncestralHall } from 'contract/kvr/ancestral'
import { MAX_SURNAME_LENGTH } from 'records/kvr/ancestral-halls'
import type { FormRow } from '@/components/form/rows'
import { joinTexts, t } from '@/common/translator'

export type AncestralForm = Pick<AncestralHall, 'name' | 'addr' | 'content'>

export function ancestralRows(): FormRow<AncestralForm>[] {
  const fill = t('formValidation.requiredField')
  const choose = t('formValidation.requiredSelection')
  const [name, addr, content] = [t('createFamily.mingcheng'), t('createFamily.dizhi'), t('createFamily.jianjie')]
  return [
    { field: 'name', label: name, hint: fill, max: MAX_SURNAME_LENGTH, need: joinTexts(fill, name) },
    { field: 'addr', label: addr, kind: 'region', hint: choose, need: joinTexts(choose, addr) },
    { field: 'content', label: content, kind: 'area', hint: fill, need: joinTexts(fill, content) },
  ]
}
