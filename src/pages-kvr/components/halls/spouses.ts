import type { HallSpouse, HallSpouseForm } from 'contract/kvr/halls'
import { mayBeDeath, splitDate } from 'records/kvr/death-date'
import { done, tellFailure } from '@/common/answers'
import { once } from '@/common/calls'
import { saysSame } from '@/components/form/content'
import { toast } from '@/platform/dialogs'
import { requsetKvr } from '@/utils/requset'

/** A spouse in a form; one that is stored has an id. */
export interface Spouse {
  id?: string
  name: string
  /** "1998-7-3", as far as it is known. */
  wangChen: string
  /** Province, city and district joined by "-". */
  jiGuan: string
  introduction: string
}
export const newSpouse = (): Spouse => ({ name: '', wangChen: '--', jiGuan: '', introduction: '' })
export const spouseOf = ({ id, name, wangChen, jiGuan, introduction }: HallSpouse): Spouse => ({
  id,
  name,
  wangChen: wangChen ?? '--',
  jiGuan: jiGuan ?? '',
  introduction: introduction ?? '',
})

interface SpouseForm {
  busy: boolean
  form: { spouses: Spouse[] }
  /** As it was sent: a spouse who is new here may be stored already. */
  formSent: object[]
  readRecord(): Promise<{ spouses: Spouse[] }>
}
/** Takes a spouse out of a form. A stored one is gone at once; what else was changed stays as it was typed. */
export const removeSpouse = (page: SpouseForm, spouse: Spouse) =>
  once(page, async () => {
    if (spouse.id || page.formSent.length) {
      const record = await page.readRecord().catch(tellFailure)
      if (!record) return
      const isThem = (one: Spouse) => (spouse.id ? one.id === spouse.id : saysSame(one, spouse))
      const stored = record.spouses.find(isThem)
      // Another manager may have taken them out already.
      if (stored) {
        const answer = await done(requsetKvr({ url: 'JST/deleteJSTSpouseById', data: { id: stored.id! } }))
        if (!answer) return
        toast(answer.msg, { icon: 'success' })
      }
    }
    page.form.spouses = page.form.spouses.filter((one) => one !== spouse)
  })

/** What is still missing or can't be, in words. Without `whose` they are called by their names. */
export function lackIn(spouses: Spouse[], nameless: string, whose?: string): string | undefined {
  for (const { name, wangChen, jiGuan, introduction } of spouses) {
    const called = whose ?? name
    if (!name.trim()) return nameless
    if (!mayBeDeath(wangChen)) return `请填写正确的${called}逝者日期`
    if (!jiGuan) return `请填写${called}籍贯`
    if (!introduction.trim()) return `请填写${called}简介`
  }
}

export function asSent({ id, ...spouse }: Spouse): HallSpouseForm {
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
