import type { HallSpouse, HallSpouseForm } from 'contract/kvr/halls'
import { mayBeDeath, splitDate } from 'records/kvr/death-date'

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

/** A record as it was read, after one of its spouses has been removed. */
export const withoutSpouse = (read: { spouses?: Spouse[] }, gone: Spouse) => ({
  ...read,
  spouses: read.spouses?.filter(({ id }) => id !== gone.id),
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
