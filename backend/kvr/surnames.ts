/*
 * Serves the surname pages, the founders' stories and the id of a person's own ancestral hall.
 * Surnames travel as HTML fragments: the list sends them wrapped, and the detail route strips the
 * tags again before its lookup.
 */
import type { Surname } from 'contract/kvr/surnames'
import { area, Refusal } from '../shared/request/area'
import { html } from '../shared/text/html'
import { ancestralHallsOf } from './ancestral'
import { portraitOf } from './founders'
import { founders, surnameTexts } from './surname-texts'

const { publicRoute, route } = area('kvr')

const FOUNDERS = '81'

const fragmentOf = (surname: string): Surname => `<p>${surname}</p>`
/**
 * Undoes `fragmentOf`: `<p>林</p>` becomes `林`.
 */
const surnameIn = (fragment: unknown) => String(fragment).replace(/<[^<>]*>/g, '')

publicRoute('POST XZY/getXZY', () => ({
  jieshao:
    '姓氏是一个家族最早的名片。中国人用姓氏已有五千多年：有的来自封国和城邑，有的来自官职和手艺，也有的来自祖先的名字。北宋初年编成的《百家姓》收了五百多个姓，今天还在用的有六千多个。从自己的姓开始，就能找到回家的路。',
  xingName: Object.keys(surnameTexts).map(fragmentOf),
  list: founders.map((founder, index) => ({ id: String(index + 1), name: founder.name, tupian: portraitOf(founder) })),
}))

publicRoute('POST XZY/userXing', ({ data }) => {
  const surname = surnameIn(data.xing)
  // Checks own keys only, so that an inherited name such as `constructor` doesn't pass as a
  // surname.
  if (!Object.hasOwn(surnameTexts, surname)) throw new Refusal('没有收录该姓氏')
  const { pinyin, population, rank, origin, spread, people } = surnameTexts[surname]
  return {
    xingName: fragmentOf(surname),
    xingpinyin: pinyin,
    renkou: population,
    paiming: rank,
    qiyuan: html(origin).replace(/\[(.+?)\]/g, '<a href="$1">$1</a>'),
    fenbu: html(spread),
    mingren: html(people),
    ctyouwu: 0,
  }
})

publicRoute('GET article/selectShizu', ({ data }) => {
  // Ids start at 1, as in the list above: "1" reads index 0, while "0" or a word finds nothing and
  // is refused.
  const founder = String(data.type) === FOUNDERS && founders[Number(data.id) - 1]
  if (!founder) throw new Refusal('没有找到这位始祖')
  return { title: founder.name, coverImage: portraitOf(founder), content: html(founder.story) }
})

route('POST XZY/gatjiazutang', ({ me }) => ({ chuangjian: ancestralHallsOf(me.id, true)[0]?.id }))
