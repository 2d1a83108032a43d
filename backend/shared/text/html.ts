/**
 * Turns plain text into HTML, by blocks or with escaping and line breaks.
 */
export const html = (text: string) =>
  text
    .trim()
    .split(/\n+/)
    .map((line) => (line.startsWith('# ') ? `<h3>${line.slice(2)}</h3>` : `<p>${line}</p>`))
    .join('')

/**
 * Ampersands go first, or `&lt;` would become `&amp;lt;`.
 */
export const plainHtml = (text: string) => text.replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/\n/g, '<br>')
