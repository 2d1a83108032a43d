/*
 * Collects the founders named in the surname texts and gives each of them an altar. An altar id is
 * the founder's position in `founderNames`, counted from 1, so reordering the surname texts
 * changes which founder an id means.
 */
import { area, Refusal } from '../shared/request/area'
import { registerAltars } from './altars'
import { founders, surnameTexts } from './surname-texts'

const { publicRoute } = area('kvr')

/**
 * Takes the first name in brackets: '出自[黄帝]' gives '黄帝'. Texts without brackets give undefined and
 * are skipped below.
 */
const founderNamedIn = (origin: string) => /\[(.+?)\]/.exec(origin)?.[1]
/** Surnames by their founder. */
const surnamesByFounder = new Map<string, string[]>()
for (const [surname, { origin }] of Object.entries(surnameTexts)) {
  const founder = founderNamedIn(origin)
  if (founder) surnamesByFounder.set(founder, [...(surnamesByFounder.get(founder) ?? []), surname])
}

const ID_PREFIX = 'founder-'
const founderNames = [...surnamesByFounder.keys()]
/**
 * 'founder-1' gives index 0. A number out of range or a suffix that isn't a number gives
 * undefined.
 */
const founderNameOf = (id: string): string | undefined =>
  id.startsWith(ID_PREFIX) ? founderNames[Number(id.slice(ID_PREFIX.length)) - 1] : undefined
registerAltars((id) => {
  const name = founderNameOf(id)
  return name ? { hallId: id, kind: 'founder', name } : undefined
})

export const portraitOf = ({ portrait }: { portrait: string }) => `/seed/founders/${portrait}.jpg`

/**
 * The id must belong to a founder, as both `!` below depend on it.
 */
export function founderAltar(id: string) {
  const name = founderNameOf(id)!
  const article = founders.find((founder) => founder.name === name)
  // Stands in for the story if the founder has no article.
  const origins = surnamesByFounder.get(name)!.map((surname) => surnameTexts[surname].origin.replace(/[[\]]/g, ''))
  return {
    name,
    icon: article && portraitOf(article),
    introduction: article?.story ?? origins.join('\n'),
    wanLian: '祖德流芳千载远,宗枝衍庆万年长',
  }
}

/** Returns the altar of a surname's founder. */
publicRoute('GET GongJiGuan/addzuxian', ({ data }) => {
  const index = founderNames.indexOf(String(data.name))
  if (index < 0) throw new Refusal('没有找到这位始祖')
  const id = `${ID_PREFIX}${index + 1}`
  return { jstId: id, ctId: id }
})
