let translator = (text: string) => text

/** Translates a text of a message or dialog into the language of the current page. */
export const translate = (text: string) => translator(text)
export const setTranslator = (newTranslator: typeof translate) => void (translator = newTranslator)
