/** Markdown that breaks off anywhere, without the half of a link or of bold letters that would show as its code. */
export function untorn(markdown: string): string {
  const text = markdown.replace(/!?\[[^\]\n]*(\](\([^)\n]*)?)?$/, '').replace(/[*\s]+$/, '')
  const isBoldOpen = text.slice(text.lastIndexOf('\n') + 1).split('**').length % 2 === 0
  return isBoldOpen ? text + '**' : text
}
