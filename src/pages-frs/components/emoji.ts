/** Replaces codes such as "[3]" with the emoji at that index. */
export const withEmoji = (text: string, emoji: string[]) =>
  text.replace(/\[(\d+)\]/g, (code, place) => emoji[place] ?? code)
