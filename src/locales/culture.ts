/*
 * Labels the facts about a surname, such as its population, rank, origins and historical figures,
 * in three languages.
 */
import type { Texts } from '.'

export default {
  name: ['姓氏', '姓氏', 'Surname'],
  pinyin: ['拼音', '拼音', 'Pinyin'],
  population: ['人口', '人口', 'Population'],
  rank: ['排名', '排名', 'Rank'],
  origins: ['起源', '起源', 'Origins'],
  distribution: ['分布', '分佈', 'Distribution'],
  historicalFigures: ['历史名人', '歷史名人', 'Historical Figures'],
  publicMemorial: ['公祭', '公祭', 'Public Memorial'],
  view: ['查看', '查看', 'View'],
} satisfies Texts
