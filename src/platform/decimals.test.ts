import { expect, test } from 'vitest'
import { flush, openApp } from '../../test/app'

test('number fields accept a comma from the keypad as a decimal point', async () => {
  await openApp('/pages-qf/doctor/tixian?priceKe=100', { as: 1 })
  await flush(500)
  const field = document.querySelector<HTMLInputElement>('[inputmode=decimal]')!
  for (const data of '5,6') {
    field.setRangeText(data, field.value.length, field.value.length, 'end')
    field.dispatchEvent(new InputEvent('input', { data, bubbles: true }))
  }
  expect(field.value).toBe('5.6')
})
