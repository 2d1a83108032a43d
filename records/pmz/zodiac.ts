import type { ChineseZodiac } from 'contract/pmz/babies'

const ANIMALS = [...'鼠牛虎兔龙蛇马羊猴鸡狗猪'] as ChineseZodiac[]

/** Returns the Chinese zodiac sign for the year of a date such as "2021-05-16". */
export const zodiacOf = (date: string) => ANIMALS[(Number(date.slice(0, 4)) - 4) % 12]
