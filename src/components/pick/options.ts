/** For a string, text and value are the same. */
export type Option = string | { text: string; value: string | number }

/** Leaves out options without a text. */
export const choicesIn = (options: (Option | null | undefined)[]) =>
  options
    .map((option) => (typeof option === 'string' ? { text: option, value: option } : option))
    .filter((option) => option?.text) as Exclude<Option, string>[]

/**
 * Returns the text of a stored value, which may be a number or a string. Values that aren't offered any more are
 * returned unchanged.
 */
export const textOf = (options: Option[], value: unknown): string =>
  choicesIn(options).find((option) => String(option.value) === String(value))?.text ?? String(value ?? '')
