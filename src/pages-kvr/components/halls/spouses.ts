import type { HallSpouse, HallSpouseForm } from 'contract/kvr/halls'
import { isPossibleDeathDate, splitDate } from 'records/kvr/death-date'
import { toastError, withErrorToast } from '@/common/responses'
import { unlessBusy } from '@/common/calls'
import { t } from '@/common/translator'
import { hasSameContent } from '@/components/form/content'
import type { FormRow } from '@/components/form/rows'
import { toast } from '@/platform/dialogs'
import { requsetKvr } from '@/utils/requset'

/** `id` is missing for new spouses. */
export interface Spouse {
  id?: string
  name: string
  /** The date of death, such as "1998-7-3", or "1912--" if only the year is known. */
  wangChen: string
  /** Province, city and district, separated by "-". */
  jiGuan: string
  introduction: string
}
export const newSpouse = (): Spouse => ({ name: '', wangChen: '--', jiGuan: '', introduction: '' })
export const spouseRows = (locked = false): FormRow<Spouse>[] => {
  const [name, home, life] = [t('huaientang.name'), t('huaientang.birthplace'), t('huaientang.biography')]
  return [
    { field: 'name', label: name, hint: name, max: 5, need: true, locked },
    { field: 'wangChen', label: '' },
    { field: 'jiGuan', label: home, hint: home, kind: 'region', need: true, locked },
    { field: 'introduction', label: life, hint: life, kind: 'area', need: true, locked },
  ]
}
/** Labels for messages about conflicting changes to spouses. */
export const spouseList = () => [{ field: 'spouses' as const, label: '', itemRows: spouseRows() }]
const spouseOf = ({ id, name, wangChen, jiGuan, introduction }: HallSpouse): Spouse => ({
  id,
  name,
  wangChen: wangChen ?? '--',
  jiGuan: jiGuan ?? '',
  introduction: introduction ?? '',
})

/** Ids of spouses whose deletion got no response. */
const unansweredDeletions = new Set<string>()
/** Returns the stored spouses for a form, and removes those from `form` that are deleted after all. */
export function readSpouses(form: { spouses: Spouse[] }, stored?: HallSpouse[] | null): Spouse[] {
  const spouses = (stored ?? []).map(spouseOf)
  const isDeleted = ({ id = '' }: Spouse) => unansweredDeletions.has(id) && !spouses.some((one) => one.id === id)
  form.spouses = form.spouses.filter((one) => !isDeleted(one))
  return spouses
}

interface SpouseForm {
  busy: boolean
  form: { spouses: Spouse[] }
  formBase: { spouses?: Spouse[] }
  /** The form as it was last sent. If it is set, new spouses may already be stored. */
  formSent?: object
  readRecord(): Promise<{ spouses: Spouse[] }>
}
/** Removes a spouse from the form and, if stored, from the backend. */
export const removeSpouse = (page: SpouseForm, spouse: Spouse) =>
  unlessBusy(page, async () => {
    if (spouse.id || page.formSent) {
      const record = await page.readRecord().catch(toastError)
      if (!record) return
      const isSameSpouse = (one: Spouse) => (spouse.id ? one.id === spouse.id : hasSameContent(one, spouse))
      const stored = record.spouses.find(isSameSpouse)
      // Another manager may have deleted the spouse already.
      if (stored) {
        const response = await withErrorToast(requsetKvr({ url: 'JST/deleteJSTSpouseById', data: { id: stored.id! } }))
        if (!response) return void unansweredDeletions.add(stored.id!)
        toast(response.msg, { icon: 'success' })
      }
    }
    page.form.spouses = page.form.spouses.filter((one) => one !== spouse)
    // Otherwise, leaving the page would ask about an unsaved change.
    page.formBase.spouses = page.formBase.spouses?.filter(({ id }) => id !== spouse.id)
  })

/** Returns the first error. `commonLabel` replaces the spouses' names in the message. */
export function spousesError(spouses: Spouse[], missingName: string, commonLabel?: string): string | undefined {
  for (const { name, wangChen, jiGuan, introduction } of spouses) {
    const label = commonLabel ?? name
    if (!name.trim()) return missingName
    if (!isPossibleDeathDate(wangChen)) return `请填写正确的${label}逝者日期`
    if (!jiGuan) return `请填写${label}籍贯`
    if (!introduction.trim()) return `请填写${label}简介`
  }
}

export function toSpouseRequest({ id, ...spouse }: Spouse): HallSpouseForm {
  const [year, month, day] = splitDate(spouse.wangChen)
  return {
    ...(id ? { id } : { sex: 0 }),
    ...spouse,
    wangdeas1: year,
    wangdeas2: month,
    wangdeas3: day,
    wangdeas: `${year}年${month}月${day}日`,
  }
}
