/*
 * Compares birth charts with known ones, mostly at the limits of years, months and hours, and then
 * tests the choice of the pattern with counts made up for each rule.
 */
import { expect, test } from 'vitest'
import { getMingGe, paiBazi, type Chart } from './bazi'

test.each([
  // In birth charts, a new year begins in early February.
  ['2024-02-03', '23-01', '癸卯 乙丑 丁酉 庚子'],
  ['2024-02-04', '23-01', '甲辰 丙寅 戊戌 壬子'],
  ['2024-01-03', '23-01', '癸卯 甲子 丙寅 戊子'],
  ['2024-2-10', '11-13', '甲辰 丙寅 甲辰 庚午'],
  ['1949-10-01', '21-23', '己丑 癸酉 甲子 乙亥'],
  ['1900-01-01', '23-01', '己亥 丙子 甲戌 甲子'],
])('%s, %s: %s', (birthday, period, bazi) => {
  const chart = paiBazi(birthday, period)!
  expect(chart.bazi.join(' ')).toBe(bazi)
  // Four pillars of two characters make eight, and each character counts for one element.
  expect(Object.values(chart.wuxing).reduce((sum, count) => sum + count)).toBe(8)
})

test('an invalid date has no chart', () => {
  // February 29th doesn't exist in 2023, and two of the dates lie one day outside the supported
  // years.
  for (const day of ['2023-02-29', '1899-12-31', '2101-01-01', '', 'yesterday']) expect(paiBazi(day)).toBeUndefined()
})

test('the pattern follows the strongest element, a weak day, then month and day', () => {
  const among = (木: number, 火: number, 土: number, 金: number, 水: number): Chart['wuxing'] => ({
    木,
    火,
    土,
    金,
    水,
  })
  // Only the month and the day affect the pattern, so the other two pillars are fixed.
  const bazi = (month: string, day: string) => ['甲子', month, day, '甲子']
  // The month 辛酉 alone would give 正官格, as two lines below. The counts take precedence here and in
  // the next case.
  expect(getMingGe(bazi('辛酉', '甲子'), among(6, 1, 1, 0, 0))).toBe('专旺格')
  expect(getMingGe(bazi('辛酉', '甲子'), among(1, 5, 1, 1, 0))).toBe('从弱格')
  expect(getMingGe(bazi('辛酉', '甲子'), among(2, 2, 2, 1, 1))).toBe('正官格')
  expect(getMingGe(bazi('癸酉', '甲子'), among(2, 2, 2, 1, 1))).toBe('食神格')
  // 壬 isn't among the seven characters for the day 甲, which leaves the general pattern.
  expect(getMingGe(bazi('壬申', '甲子'), among(2, 2, 2, 1, 1))).toBe('普通格')
})
