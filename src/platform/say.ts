let translated = (words: string) => words

/** Translates a text of the platform into the app's language. */
export const say = (words: string) => translated(words)
/** Sets the translation for apps with several languages. */
export const translateSaid = (by: typeof say) => void (translated = by)
