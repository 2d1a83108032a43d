let translator = (text: string) => text

/** Translates a text of `src/platform` into the app's language. */
export const translate = (text: string) => translator(text)
/** Sets the translation for apps with several languages. */
export const setTranslator = (newTranslator: typeof translate) => void (translator = newTranslator)
