/** An option to choose. A string is both text and value. */
export type Option = string | { text: string; value: string | number }

/** Leaves out options without a text. */
export const choicesIn = (options: (Option | null | undefined)[]) =>
  options
    .map((option) => (typeof option === 'string' ? { text: option, value: option } : option))
    .filter((option) => option?.text) as Exclude<Option, string>[]

/** Returns the text of the option with this value. Unknown values are returned as a string. */
export const textOf = (options: Option[], value: unknown): string =>
  choicesIn(options).find((option) => String(option.value) === String(value))?.text ?? String(value ?? '')
