/** Phones in many regions have a comma instead of a point on the keypad. Number fields would drop it: 5,6 became 56. */
export function acceptDecimalCommas() {
  const replaceComma = (event: Event) => {
    const { data, target } = event as InputEvent
    if (!(target instanceof HTMLInputElement) || target.inputMode !== 'decimal' || !/^[,，。]$/.test(data ?? '')) return
    const caret = target.selectionStart!
    target.setRangeText('.', caret - 1, caret, 'end')
  }
  // Runs before the listeners of the field.
  document.addEventListener('input', replaceComma, true)
}
