/*
 * Checks the form, number, address, time and translation helpers with fixed examples. Dialogs are
 * mocked, so that the messages of validateForm can be read from the calls of toast. The
 * translation test depends on its order: the first lookup starts the import that the later ones
 * need.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { toast } from '@/platform/dialogs'
import { dateymd, formatDate, formateTime, recentTime, timestampToMonthDay } from './formats'
import { i18n, t } from './translator'
import { mUtils, type Rule } from './utils'

vi.mock('@/platform/dialogs', () => ({ toast: vi.fn() }))
// Each case compares the full list of calls, so those of earlier cases must go.
beforeEach(() => vi.mocked(toast).mockClear())

const phone: Rule = { required: true, message: '请输入手机号', pattern: /^1\d{10}$/, message1: '手机号不正确' }
/**
 * This field isn't required: the pattern is only tested if there is a value.
 */
const note: Rule = { pattern: /^\S+$/, message1: '不能有空格' }
test.each<[object, string | undefined]>([
  [{ phone: '13800000001' }, undefined],
  [{ phone: '13800000001', note: 'a b' }, '不能有空格'],
  [{ phone: '138', note: 'a b' }, '手机号不正确'],
  [{ phone: [] }, '请输入手机号'],
  [{ phone: 0 }, '请输入手机号'],
])('validateForm shows the first error of %j', (form, told) => {
  expect(mUtils.validateForm(form as Record<string, unknown>, { phone, note })).toBe(!told)
  expect(vi.mocked(toast).mock.calls).toEqual(told ? [[told]] : [])
})

test('distances, amounts and numbers', () => {
  expect(mUtils.getDistance(31.2989, 120.5853, '31.2989', '120.5853')).toBe(0)
  // The distance from Suzhou to Shanghai, and the length of one degree of latitude.
  expect(Number(mUtils.getDistance(31.2989, 120.5853, 31.2304, 121.4737))).toBeCloseTo(84.9, 0)
  expect(Number(mUtils.getDistance('30', '120', '31', '120'))).toBeCloseTo(110.85, 1)
  // Plain multiplication would give 0.30000000000000004 and 114.99999999999999 for the first two.
  expect([mUtils.accMul(0.1, 3), mUtils.accMul('1.15', 100), mUtils.accMul(undefined, 5)]).toEqual([0.3, 115, 0])
  expect([mUtils.phoneHiden('13800000001'), mUtils.phoneHiden('1380000000')]).toEqual(['138****0001', '1380000000'])
  expect(mUtils.formatCardNo('6222-0212 0201 2345678')).toBe('6222 0212 0201 2345 678')
})

test('names, ages and URLs of pages are formatted', () => {
  const city = mUtils.extractCityFromRegName
  // The first four names each match a different rule: province with city, municipality, province
  // alone, autonomous region.
  expect(['江苏省苏州市姑苏区', '上海市徐汇区', '青海省', '内蒙古自治区包头市', null].map(city)).toEqual([
    '苏州',
    '上海',
    '青海',
    '内蒙古',
    '',
  ])
  // An age above 100 and an invalid date both count as unknown.
  expect([mUtils.calculateAge('1870-01-01'), mUtils.calculateAge(''), mUtils.returnHeight('x')]).toEqual(
    Array(3).fill('未知'),
  )
  // The value contains "=", so a pair may only be split at its first one.
  const address = mUtils.objParseUrlAndParam('/a', { x: 1, y: 'b=c' })
  expect([address, mUtils.getRequestParameters(address)]).toEqual(['/a?x=1&y=b=c', { x: '1', y: 'b=c' }])
})

test('times are formatted', () => {
  // 01:05 UTC is 9:05 in China, the time expected below.
  const march = new Date(Date.UTC(2026, 2, 7, 1, 5))
  const night = new Date(2026, 2, 7, 0, 30)
  expect([formatDate(march.getTime()), formatDate('2026')]).toEqual(['03-07 9:05', '--:--'])
  const ago = (seconds: number) => formateTime(Date.now() - seconds * 1000)
  expect([ago(90 * 60), ago(3 * 86400), ago(-30)]).toEqual(['1小时', '3天', '0秒'])
  // 17:00 UTC on 6 March is already 7 March in China.
  const eve = Date.UTC(2026, 2, 6, 17)
  const times = [eve, march.getTime(), String(march.getTime()), '10:30:00']
  expect(times.map(timestampToMonthDay)).toEqual(['03-07', '03-07', '03-07', '10:30'])
  expect(['2026-03-07', '2026-03-07 23:59:59', night, null, ''].map(dateymd)).toEqual([
    ...Array(3).fill('2026-03-07'),
    '',
    '',
  ])
  // If the local zone is China's, this string starts with 2026-03-06, so cutting off its date
  // wouldn't be enough.
  expect(dateymd(night.toISOString())).toBe('2026-03-07')

  // Half past midnight in China.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.UTC(2026, 2, 6, 16, 30) })
  // Calendar days count, not hours: 23:59:59 is only half an hour ago but belongs to yesterday.
  const texts = ['2026-03-07 00:05:00', '2026-03-06 23:59:59', '2026-03-05 08:00:00', '2026-03-04 08:00:00', '']
  expect(texts.map(recentTime)).toEqual(['今天 00:05', '昨天 23:59', '前天 08:00', '2026-03-04 08:00', ''])
  vi.useRealTimers()
})

test('texts are translated into the current language, and unknown keys stay unchanged', async () => {
  // The tables aren't loaded yet, so this returns '' and starts the import.
  expect(t('user.huaien')).toBe('')
  await vi.dynamicImportSettled()
  expect(t('user.huaien')).toBe('怀恩堂')
  i18n.locale = 'en'
  expect(t('user.huaien')).toBe('Memorial Hall')
  // @ts-expect-error -- unknown keys are type errors
  expect([t('user.nothing'), t('user')]).toEqual(['user.nothing', 'user'])
})
