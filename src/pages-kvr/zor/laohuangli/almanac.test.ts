/*
 * Checks the almanac and the solar terms on fixed days. `openAtTime` sets the clock and then opens
 * a page, so expected dates don't depend on the day of the test run.
 */
import { expect, test, vi } from 'vitest'
import { navigateTo } from '@/platform/navigation'
import { flush, openApp, otherUsers, screenText, tap, withServerErrors } from '../../../../test/app'

/**
 * The clock is set after the app has started but before the page opens, as the page takes the
 * current day from it.
 */
async function openAtTime(time: Date, page: string) {
  await openApp('/pages/tabbar/home')
  vi.setSystemTime(time)
  await navigateTo(`/pages-kvr/zor/laohuangli/${page}`)
  await flush(1000)
}

test('the almanac changes by days and months, and keeps the current day after an error', async () => {
  // Months count from 0 in `Date`, so this is 31 January.
  await openAtTime(new Date(2027, 0, 31, 12), 'laohuangli')
  expect(screenText()).toMatch(/2027年1月31日.*十二月廿四/s)
  await withServerErrors(() => tap('后一天'))
  expect(screenText()).toContain('2027年1月31日')

  await tap('2027年1月31日')
  await tap('下个月')
  // The selected 31st becomes the 28th in February, which begins on a Monday.
  const days = [...document.querySelectorAll<HTMLElement>('.days button')]
  expect([days.length, days[0].style.gridColumn, document.querySelector('.marked')?.textContent?.trim()]).toEqual([
    28,
    '2',
    '28',
  ])
  await tap('确定')
  await tap('后一天')
  // One day after 28 February, as 2027 is no leap year.
  expect(screenText()).toContain('2027年3月1日')
})

test('the solar terms begin with the current one and continue into the next year', async () => {
  // The day after 冬至 on 22 December. That term is still the current one and has to lead the list,
  // followed by 小寒 in January.
  await openAtTime(new Date(2026, 11, 23, 12), 'jieqixiangqing')
  const { data: terms } = await otherUsers().request('qpapi/JieQi/queryJieQi')
  expect(terms).toHaveLength(24)
  expect(terms[0]).toMatchObject({ title: '冬至', date: '12月22日', isCurrentTerm: 1 })
  expect(terms[1]).toMatchObject({ title: '小寒', date: '1月5日', isCurrentTerm: 0 })
  await openAtTime(new Date(), `jieqi?data=${terms[1].id}`)
  expect(screenText()).toContain('一候雁北乡')
})
