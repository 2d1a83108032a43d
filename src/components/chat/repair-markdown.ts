/** Removes an incomplete link at the end of Markdown that is still being written, and closes unfinished bold text. */
export function repairMarkdown(markdown: string): string {
  const text = markdown.replace(/!?\[[^\]\n]*(\](\([^)\n]*)?)?$/, '').replace(/[*\s]+$/, '')
  const isBoldOpen = text.slice(text.lastIndexOf('\n') + 1).split('**').length % 2 === 0
  return isBoldOpen ? text + '**' : text
}
