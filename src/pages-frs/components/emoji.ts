/** Replaces codes such as "[3]" by the emoji at this position in the mini-app's list. */
export const withEmoji = (text: string, emoji: string[]) =>
  text.replace(/\[(\d+)\]/g, (code, place) => emoji[place] ?? code)
