import type { Relative } from 'contract/kvr/relatives'
import { dataOf, toastError } from '@/common/responses'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { confirm, toast } from '@/platform/dialogs'
import { requsetKvr } from '@/utils/requset'
import { rowsOrEmpty } from '../rows'

export const loadRelatives = async (): Promise<Relative[]> =>
  rowsOrEmpty(await requsetKvr({ url: 'user/queryUserFamily', method: 'GET', data: { userId: userId('kvr') } })).rows

/** Returns "#" if the name has no initial letter. */
export const initialOf = ({ sort }: Relative) => (/^[a-z]$/i.test(sort ?? '') ? sort! : '#')

/** Asks for confirmation. Returns whether the relative was removed. */
export async function removeRelative(relativeId: string): Promise<boolean> {
  if (!(await confirm({ text: t('relatives.removeAsked'), confirmText: '确认' }))) return false
  try {
    const data = { userId1: userId('kvr'), userId2: relativeId }
    dataOf(await requsetKvr({ url: 'invite/deleteFriend', method: 'GET', data }))
    toast(t('relatives.removed'))
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}
