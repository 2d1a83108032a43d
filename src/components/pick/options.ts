/** What can be chosen; a bare text is its own value. */
export type Option = string | { text: string; value: string | number }

export const asOption = (option: Option) => (typeof option === 'string' ? { text: option, value: option } : option)

/** How a stored value reads; backends keep numbers and texts alike. A value that is not offered any more reads as it is. */
export const textOf = (options: Option[], value: unknown): string =>
  options.map(asOption).find((option) => String(option.value) === String(value))?.text ?? String(value ?? '')
