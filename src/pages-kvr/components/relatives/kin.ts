import type { Relative } from 'contract/kvr/relatives'
import { dataOf, toastError } from '@/common/answers'
import { userId } from '@/common/session'
import { t } from '@/common/translator'
import { confirm, toast } from '@/platform/dialogs'
import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

export const loadRelatives = async (): Promise<Relative[]> =>
  rowsOrNone(await requsetKvr({ url: 'user/queryUserFamily', method: 'GET', data: { userId: userId('kvr') } })).rows

/** The letter under which a relative is listed; "#" if there is none. */
export const initialOf = ({ sort }: Relative) => (/^[a-z]$/i.test(sort ?? '') ? sort! : '#')

/** Asks for confirmation. Returns true if the relative was removed. */
export async function removeRelative(relative: string): Promise<boolean> {
  if (!(await confirm({ text: t('relatives.removeAsked'), confirmText: '确认' }))) return false
  try {
    const data = { userId1: userId('kvr'), userId2: relative }
    dataOf(await requsetKvr({ url: 'invite/deleteFriend', method: 'GET', data }))
    toast(t('relatives.removed'))
    return true
  } catch (error) {
    toastError(error)
    return false
  }
}
