let translated = (words: string) => words

/** What the phone itself says, in the app's language. */
export const say = (words: string) => translated(words)
/** An app with several languages translates it. */
export const translateSaid = (by: typeof say) => void (translated = by)
