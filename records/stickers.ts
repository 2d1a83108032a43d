/** Replaces the codes of the dating mini-app's own emoji, which single-line previews can't show. */
export const withoutPictures = (text: string) => String(text).replace(/\[(?:lunet|guofeng|emoji3)_\d+\]/g, '【表情】')
