/** What people write, with the characters that codes such as "[3]" stand for by their place in the mini-app's list. */
export const withEmoji = (text: string, emoji: string[]) =>
  text.replace(/\[(\d+)\]/g, (code, place) => emoji[place] ?? code)
