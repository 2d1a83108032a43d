/*
 * Checks which labels of a chart's days get a second line with the month.
 */
import { expect, test } from 'vitest'
import { dayLabels } from './metrics'

test('the labels of a chart contain months only if there are several', () => {
  expect(dayLabels(['2026-03-07', '2026-03-17'])).toEqual(['7日', '17日'])
  const long = ['2025-12-07', '2025-12-30', '2026-01-07', '2026-02-07']
  // 30日 has no month because the day before it in the list is also in December.
  expect(dayLabels(long)).toEqual(['7日\n12月', '30日', '7日\n1月', '7日\n2月'])
})
