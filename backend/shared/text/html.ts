/** A text is written as headings ("# ") and paragraphs; people read it as HTML. */
export const html = (text: string) =>
  text
    .trim()
    .split(/\n+/)
    .map((line) => (line.startsWith('# ') ? `<h3>${line.slice(2)}</h3>` : `<p>${line}</p>`))
    .join('')

/** What people typed shows as they typed it. */
export const plainHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/\n/g, '<br>')
