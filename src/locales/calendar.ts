/*
 * Words the calendar and the pages on the 24 solar terms. The English calendar names end in a
 * comma and a space so that text can follow directly; the Chinese ones have no separator.
 */
import type { Texts } from '.'

export default {
  solarTerm: {
    title: ['廿四节气', '廿四節氣', '24 Solar Terms'],
    title1: ['民俗文化', '民俗文化', 'Folk Culture'],
    historicalOrigins: ['历史渊源', '歷史淵源', 'Historical Origins'],
    weatherChanges: ['气象变化', '氣象變化', 'Weather'],
    phenologicalPhenomena: ['物候现象', '物候現象', 'Signs of Nature'],
    folkCulture: ['搜索民俗文化', '搜尋民俗文化', 'search folk culture'],
    solarTerm: ['节气文俗', '節氣文俗', 'Customs'],
  },
  solar: ['公历', '公曆', 'solar calendar, '],
  lunar: ['农历', '農曆', 'lunar calendar, '],
  twice: ['不可重复添加！', '不可重複新增！', 'This day is there already.'],
} satisfies Texts
