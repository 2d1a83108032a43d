/*
 * Types into a real field character by character, with an input event for each, as the conversion
 * of commas depends on the order of typing.
 */
import { expect, test } from 'vitest'
import { flush, openApp } from '../../test/app'

test('in number fields, a comma is a decimal point, but separates thousands before three digits', async () => {
  await openApp('/pages-qf/doctor/tixian?priceKe=100', { as: 1 })
  await flush(500)
  const field = document.querySelector<HTMLInputElement>('[inputmode=decimal]')!
  async function typed(text: string) {
    field.value = ''
    for (const data of text) {
      field.setRangeText(data, field.value.length, field.value.length, 'end')
      field.dispatchEvent(new InputEvent('input', { data, bubbles: true }))
      await flush()
    }
    return field.value
  }
  expect(await typed('5,6')).toBe('5.6')
  expect(await typed('1,200')).toBe('1200')
  expect(await typed('1,200.50')).toBe('1200.50')
  // Further decimals are dropped.
  expect(await typed('1.200')).toBe('1.20')
  // The comma follows a point, so it isn't remembered as a separator, and 1.205 doesn't become
  // 1205.
  expect(await typed('1.200,50')).toBe('1.20')
})
