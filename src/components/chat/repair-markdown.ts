/** Removes an incomplete link from the end of unfinished Markdown, and closes bold text. */
export function repairMarkdown(markdown: string): string {
  const text = markdown.replace(/!?\[[^\]\n]*(\](\([^)\n]*)?)?$/, '').replace(/[*\s]+$/, '')
  const isBoldOpen = text.slice(text.lastIndexOf('\n') + 1).split('**').length % 2 === 0
  return isBoldOpen ? text + '**' : text
}
