import { area, Refusal } from '../shared/request/area'
import { findGatherings } from './gatherings'
import { founders, surnameTexts } from './surname-texts'

const { publicRoute } = area('kvr')

const founderIn = (origin: string) => /\[(.+?)\]/.exec(origin)?.[1]
/** Surnames by founder. The text about a surname's origin names the founder. */
const surnames = new Map<string, string[]>()
for (const [surname, { origin }] of Object.entries(surnameTexts)) {
  const founder = founderIn(origin)
  if (founder) surnames.set(founder, [...(surnames.get(founder) ?? []), surname])
}

const ALTAR = 'founder-'
const altars = [...surnames.keys()]
const founderAt = (id: string): string | undefined =>
  id.startsWith(ALTAR) ? altars[Number(id.slice(ALTAR.length)) - 1] : undefined
findGatherings((id) => {
  const name = founderAt(id)
  return name ? { hallId: id, kind: 'founder', name } : undefined
})

export const portraitOf = ({ portrait }: { portrait: string }) => `/seed/founders/${portrait}.jpg`

export function founderAltar(id: string) {
  const name = founderAt(id)!
  const told = founders.find((founder) => founder.name === name)
  const origins = surnames.get(name)!.map((surname) => surnameTexts[surname].origin.replace(/[[\]]/g, ''))
  return {
    name,
    icon: told && portraitOf(told),
    introduction: told?.story ?? origins.join('\n'),
    wanLian: '祖德流芳千载远,宗枝衍庆万年长',
  }
}

/** Returns the id of a founder's altar, which belongs to no ancestral hall. */
publicRoute('GET GongJiGuan/addzuxian', ({ data }) => {
  const index = altars.indexOf(String(data.name))
  if (index < 0) throw new Refusal('没有找到这位始祖')
  const id = `${ALTAR}${index + 1}`
  return { jstId: id, ctId: id }
})
