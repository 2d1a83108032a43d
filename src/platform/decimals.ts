/**
 * Phones in many regions have a comma instead of a point on the keypad. Number fields would drop it: 5,6 became 56.
 * Before three digits, a comma separates thousands, as no field needs three decimals.
 */
export function acceptDecimalCommas() {
  /** The field whose decimal point was typed as a comma. */
  let fieldWithComma: HTMLInputElement | undefined
  const replaceComma = (event: Event) => {
    const { data, target: field } = event as InputEvent
    if (!(field instanceof HTMLInputElement) || field.inputMode !== 'decimal') return
    if (/^[,，。]$/.test(data ?? '')) {
      const caret = field.selectionStart!
      // The field ignores a second decimal point.
      if (!field.value.includes('.')) fieldWithComma = field
      field.setRangeText('.', caret - 1, caret, 'end')
    } else if (data === '.') fieldWithComma = undefined
    else if (field === fieldWithComma && /^[1-9]\d*\.\d{3}$/.test(field.value)) {
      const point = field.value.indexOf('.')
      field.setRangeText('', point, point + 1)
    }
  }
  // Runs before the listeners of the field.
  document.addEventListener('input', replaceComma, true)
}
