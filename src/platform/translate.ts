let translated = (words: string) => words

/** Translates a text of `src/platform` into the app's language. */
export const translate = (words: string) => translated(words)
/** Sets the translation for apps with several languages. */
export const setTranslator = (by: typeof translate) => void (translated = by)
