import purifier from 'dompurify'
import { isOwnPicture } from '@/utils/base-url'

const TAGS =
  'a b blockquote br code del div em figure figcaption h1 h2 h3 h4 h5 h6 hr i img li ol p pre s span strong sub sup table tbody td th thead tr u ul'.split(
    ' ',
  )

const [reader, writer] = [purifier(window), purifier(window)]
reader.addHook('afterSanitizeAttributes', (element) => {
  const url = element.getAttribute('src')
  if (element.nodeName === 'IMG' && !(url && isOwnPicture(url))) element.remove()
})

const MARKUP = /<\/?[a-z][^<>]*>/i
function plainTextToHtml(text: string): string {
  const lines = text
    .replace(/&(?!#?\w+;)/g, '&amp;')
    .replaceAll('<', '&lt;')
    .split(/\n+/)
  return lines.length > 1 ? lines.map((line) => `<p>${line}</p>`).join('') : lines[0]
}

/** Keeps only the formatting that articles need. Use it to show HTML from users and servers. */
export const clean = (html: string): string =>
  reader.sanitize(MARKUP.test(html) ? html : plainTextToHtml(html), {
    ALLOWED_TAGS: TAGS,
    ALLOWED_ATTR: ['href', 'src', 'alt', 'colspan', 'rowspan'],
    ALLOWED_URI_REGEXP: /^(https?:|\/(?!\/))/i,
  })

/** Removes scripts and `<style>` elements, but keeps the text's own formatting. For text that its author edits. */
export const withoutScripts = (html: string): string => writer.sanitize(html, { FORBID_TAGS: ['style'] })
