/** What can be chosen; a bare text is its own value. */
export type Option = string | { text: string; value: string | number }

/** What a backend lists without a name can't be chosen. */
export const choicesIn = (options: (Option | null | undefined)[]) =>
  options
    .map((option) => (typeof option === 'string' ? { text: option, value: option } : option))
    .filter((option) => option?.text) as Exclude<Option, string>[]

/** How a stored value reads; backends keep numbers and texts alike. A value that is not offered any more reads as it is. */
export const textOf = (options: Option[], value: unknown): string =>
  choicesIn(options).find((option) => String(option.value) === String(value))?.text ?? String(value ?? '')
