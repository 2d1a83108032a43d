/** The dating mini-app's own pictures, which stand in texts as codes, have no place in one line. */
export const withoutPictures = (text: string) => String(text).replace(/\[(?:lunet|guofeng|emoji3)_\d+\]/g, '【表情】')
