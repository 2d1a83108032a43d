/**
 * Calculates a birth chart from a date and a two-hour period. `paiBazi` checks the date, turns it
 * into four pairs of characters by counting through two cycles of 10 and 12, and counts the
 * elements in them. `getMingGe` then picks a pattern from the counts, the month and the day, and
 * `getLuckyInfo` picks attributes for the weakest element. The tables above these functions are
 * linked by position, so their order must not change.
 */
export const ELEMENTS = ['木', '火', '土', '金', '水'] as const
export type Element = (typeof ELEMENTS)[number]

/**
 * The order matters here and in `DZ`: `pillar` uses positions in these cycles as numbers.
 */
const TG = [...'甲乙丙丁戊己庚辛壬癸']
const DZ = [...'子丑寅卯辰巳午未申酉戌亥']
/**
 * Pairs characters by position: 甲 and 乙 are 木, 子 is 水. Both strings of elements must stay as long
 * as their cycles.
 */
const elementByCharacter = Object.fromEntries([
  ...[...'木木火火土土金金水水'].map((element, index) => [TG[index], element]),
  ...[...'水土木木土火火土金金土水'].map((element, index) => [DZ[index], element]),
]) as Record<string, Element>

/** Returns the element, such as wood or fire, of a character in a birth chart. */
export const elementOf = (character: string) => elementByCharacter[character]

/** The first day of each solar month, as "MM-DD". The year begins with the start of spring. */
const MONTHS = [
  '02-04',
  '03-06',
  '04-05',
  '05-06',
  '06-06',
  '07-07',
  '08-08',
  '09-08',
  '10-08',
  '11-08',
  '12-07',
  '01-06',
]
const SPRING = MONTHS[0]

/**
 * The position in this list is the link to `monthStems`, so both must be reordered together.
 */
const MONTH_PATTERNS = ['正官格', '七杀格', '正印格', '偏印格', '正财格', '偏财格', '食神格'] as const
/** First characters of months, in the order of `MONTH_PATTERNS`, by the first character of the day. */
const monthStems: Record<string, string> = {
  甲: '辛庚丁丙戊己癸',
  乙: '庚辛丙丁己戊甲',
  丙: '癸壬己戊辛庚乙',
  丁: '壬癸戊己庚辛丙',
  戊: '甲乙辛庚癸壬丁',
  己: '乙甲庚辛壬癸戊',
  庚: '丁丙癸壬乙甲己',
  辛: '丙丁壬癸甲乙庚',
  壬: '己戊乙甲丁丙辛',
  癸: '戊己甲乙丙丁壬',
}

export interface MingGe {
  desc: string
  advantage: string
  disadvantage: string
}
/**
 * The key type demands a text for every pattern that `getMingGe` can return.
 */
const patterns: Record<(typeof MONTH_PATTERNS)[number] | '专旺格' | '从弱格' | '普通格', MingGe> = {
  正官格: {
    desc: '正官代表规则与名誉，月令透出正官而成此格，为人端正，看重责任。',
    advantage: '做事守信有分寸，重视承诺，适合在稳定的环境里一步步走高。',
    disadvantage: '容易被规矩和他人的眼光束缚，遇到变化时显得拘谨、放不开。',
  },
  七杀格: {
    desc: '七杀代表魄力与挑战，月令透出七杀而成此格，为人果断，敢于担当。',
    advantage: '遇事不退，行动力强，越有压力越能激发潜力，能独当一面。',
    disadvantage: '性子偏急，容易给自己和身边的人带来压力，也容易与人起冲突。',
  },
  正印格: {
    desc: '正印代表学识与庇护，月令透出正印而成此格，为人仁厚，乐于学习。',
    advantage: '心地善良，有耐心，常得长辈与贵人照应，能给人安稳的感觉。',
    disadvantage: '习惯依靠熟悉的人和环境，做决定时容易犹豫，少了些主动。',
  },
  偏印格: {
    desc: '偏印代表悟性与专长，月令透出偏印而成此格，为人敏锐，思路独特。',
    advantage: '洞察力强，善于钻研，往往在少有人走的领域里练出一技之长。',
    disadvantage: '喜欢独处，心事不易说出口，有时让人觉得难以亲近。',
  },
  正财格: {
    desc: '正财代表勤劳所得，月令透出正财而成此格，为人踏实，重视家庭。',
    advantage: '勤俭务实，懂得规划，对伴侣和家人负责，日子越过越稳。',
    disadvantage: '有时过于看重得失，舍不得花钱花时间，少了一点浪漫。',
  },
  偏财格: {
    desc: '偏财代表机遇与人缘，月令透出偏财而成此格，为人慷慨，善于交际。',
    advantage: '朋友多，眼光活，善于抓住机会，待人大方，相处轻松愉快。',
    disadvantage: '钱财来得快去得也快，计划性不强，精力容易分散。',
  },
  食神格: {
    desc: '食神代表才华与享受，月令与日主相生而成此格，为人温和，懂得生活。',
    advantage: '性情宽厚，有才艺，会照顾人，能把平常的日子过出滋味。',
    disadvantage: '安于现状，进取心不强，遇到竞争时容易退让。',
  },
  专旺格: {
    desc: '命局中某一五行极旺，其余皆弱，气势专一而成此格，个性十分鲜明。',
    advantage: '目标明确，专注投入，在适合自己的方向上能走得很远。',
    disadvantage: '容易走极端，不太听得进不同的意见，需要学会留有余地。',
  },
  从弱格: {
    desc: '日主极弱而他方极强，顺势而从，因此成格，为人灵活，善于借力。',
    advantage: '适应力强，懂得配合他人，在合适的团队和伴侣身边如鱼得水。',
    disadvantage: '容易受环境左右，缺少自己的主见，离开依靠时会感到不安。',
  },
  普通格: {
    desc: '命局中没有特别突出的关系，五行较为均衡，是最常见的一种格局。',
    advantage: '性格平和，不偏不倚，和各种人都能相处，生活起伏较小。',
    disadvantage: '特点不够鲜明，机会要靠自己争取，需要多一点坚持。',
  },
}

const luckyAttributes: Record<Element, Record<'color' | 'number' | 'direction', string[]>> = {
  木: { color: ['绿色', '青色', '蓝绿色'], number: ['3', '8'], direction: ['东方', '东南方'] },
  火: { color: ['红色', '紫色', '粉红色'], number: ['2', '7'], direction: ['南方', '东方'] },
  土: { color: ['黄色', '棕色', '咖啡色'], number: ['5', '0'], direction: ['中央', '东北方', '西南方'] },
  金: { color: ['白色', '金色', '银色'], number: ['4', '9'], direction: ['西方', '西北方'] },
  水: { color: ['黑色', '深蓝色', '灰色'], number: ['1', '6'], direction: ['北方', '西方'] },
}

const PERIODS = DZ.map((branch, index) => {
  // Wraps around midnight: index 0 gives 23 and 1, so "23-01"; index 1 gives 25 % 24 = 1 and 3, so
  // "01-03"; index 11 gives "21-23".
  const value = [23, 1].map((hour) => String((hour + 2 * index) % 24).padStart(2, '0')).join('-')
  return { text: `${branch}时(${value})`, value }
})
/** `value` is the range of hours, such as "23-01". */
export const getShiChenList = () => PERIODS

export const INVALID_DATE = '测算失败，请检查日期是否正确（仅支持1900-2100年）'
/**
 * In the order of `Chart.bazi`.
 */
export const PILLARS = ['年柱', '月柱', '日柱', '时柱']

export interface Chart {
  /** Two characters each for the year, month, day and hour of birth. */
  bazi: string[]
  /** How often each element occurs in the birth chart. */
  wuxing: Record<Element, number>
  mingGe: MingGe
  lucky: Record<'color' | 'number' | 'direction', string[]> & { desc: string }
}

/**
 * Both numbers count from 甲 and 子 and must not be negative, as a negative remainder would find no
 * character. For 2024, `paiBazi` passes 2020 twice: 2020 % 10 = 0 and 2020 % 12 = 4 give 甲辰.
 */
const pillar = (stem: number, branch: number) => TG[stem % 10] + DZ[branch % 12]

/** Returns `undefined` if the day is invalid or not between 1900 and 2100. */
export function paiBazi(birthday: string, period = PERIODS[0].value): Chart | undefined {
  const [year, month, day] = birthday.split('-').map(Number)
  const date = new Date(Date.UTC(year, month - 1, day))
  // `Date.UTC` carries over days that don't exist, so 2023-02-29 becomes March 1st and no longer
  // matches its month. The negated range also catches `NaN`. This has to come first, because
  // `toISOString` below throws an error for an invalid date.
  if (!(year >= 1900 && year <= 2100) || date.getUTCMonth() !== month - 1 || date.getUTCDate() !== day) return undefined

  // Padded with zeros even if the birthday isn't, so it can be compared with `MONTHS` as text.
  const monthDay = date.toISOString().slice(5, 10)
  // In birth charts, January and early February belong to the previous year.
  const cycle = year - 4 - (monthDay < SPRING ? 1 : 0)
  // Index 0 is the month that begins on 02-04. January 1st to 5th still belongs to the month from
  // 12-07 (10), and the days from 01-06 until spring form the last month (11). Otherwise the
  // latest start counts: 02-10 gives 0.
  const monthIndex =
    monthDay < MONTHS[11] ? 10 : monthDay < SPRING ? 11 : MONTHS.slice(0, 11).findLastIndex((from) => from <= monthDay)
  // A whole number, since both dates are midnight in UTC, where no clock change interferes.
  const days = (date.getTime() - Date.UTC(1900, 0, 1)) / 86_400_000
  // An unknown period gives -1, which becomes 0, the first period.
  const hour = Math.max(
    0,
    PERIODS.findIndex(({ value }) => value === period),
  )
  // The stems of month and hour follow from those of year and day. For 2024-02-10 at "11-13", the
  // year stem is 0, so the month gets stem 2 and branch 2, 丙寅; the day stem is 0 too, so hour 6
  // gives 庚午. The day count starts with 甲戌 on 1900-01-01, hence the 10.
  const bazi = [
    pillar(cycle, cycle),
    pillar(2 * (cycle % 10) + 2 + monthIndex, 2 + monthIndex),
    pillar(days, days + 10),
    pillar(2 * (days % 10) + hour, hour),
  ]

  const wuxing = Object.fromEntries(ELEMENTS.map((element) => [element, 0])) as Chart['wuxing']
  for (const character of bazi.join('')) wuxing[elementOf(character)]++
  return { bazi, wuxing, mingGe: patterns[getMingGe(bazi, wuxing)], lucky: getLuckyInfo(wuxing) }
}

/**
 * Takes only the month and the first character of the day. The order of the checks decides: a
 * dominant element comes before a weak day, and both come before the month.
 */
export function getMingGe([, month, [dayStem]]: string[], wuxing: Chart['wuxing']): keyof typeof patterns {
  const counts = Object.values(wuxing)
  const highest = Math.max(...counts)
  if (highest >= 6 && Math.min(...counts) <= 1) return '专旺格'
  // For a day of 甲, which is 木, counts of 1 for 木 and 5 for 火 end here.
  if (wuxing[elementOf(dayStem)] <= 1 && highest >= 5) return '从弱格'
  // The position of the month's first character selects the pattern: for 甲, 癸 is at 6 and gives
  // 食神格. A character that isn't listed gives -1, which finds nothing and falls back to 普通格.
  return MONTH_PATTERNS[monthStems[dayStem].indexOf(month[0])] ?? '普通格'
}

/** Returns lucky colours, numbers and directions for the weakest element. */
function getLuckyInfo(wuxing: Chart['wuxing']): Chart['lucky'] {
  const lowest = Math.min(...Object.values(wuxing))
  // In a tie, the first in the order of `ELEMENTS` wins: with 2, 2, 2, 1, 1 that is 金.
  const weakest = ELEMENTS.find((element) => wuxing[element] === lowest)!
  const desc = `你的五行中${weakest}属性较弱，${weakest}对应的幸运属性可辅助补偏救弊，仅供娱乐参考`
  // The copy is shallow: the lists still belong to `luckyAttributes`, so a caller that changed
  // them would change later results.
  return { ...luckyAttributes[weakest], desc }
}
