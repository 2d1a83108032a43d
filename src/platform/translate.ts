let translator = (text: string) => text

/** Translates a text of `src/platform` into the app's language. */
export const translate = (text: string) => translator(text)
export const setTranslator = (newTranslator: typeof translate) => void (translator = newTranslator)
