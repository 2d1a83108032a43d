import { emojiList } from '@/common/emoji'

export interface Emoji {
  /** The code in a text, such as "[微笑]", or the character itself. */
  alt: string
  /** URL of the picture. Missing if `alt` is a character. */
  url?: string
}
export const ownEmoji: Emoji[][] = emojiList.map((page) =>
  page.map(({ alt, url }) => ({ alt, url: `/static/emoji/${url}` })),
)

export class EmojiDecoder {
  readonly patterns: string[]
  private readonly codes: RegExp

  constructor(
    readonly url = '',
    readonly emojiMap: Record<string, string> = {},
  ) {
    this.patterns = Object.keys(emojiMap).map((code) => code.replace(/[[\]{}()*+?.\\|^$\-,&#\s]/g, '\\$&'))
    this.codes = new RegExp(`(${this.patterns.join('|')})`)
  }

  /** Splits a text into strings and pictures. Unknown codes and HTML stay text. */
  decode(text: string): (string | { code: string; url: string })[] {
    if (!this.patterns.length) return [text]
    return text
      .split(this.codes)
      .map((part, index) => (index % 2 ? { code: part, url: this.url + this.emojiMap[part] } : part))
      .filter((part) => part !== '')
  }
}

export const decoderOf = (preferred: Emoji[] = []) => {
  // If several pictures have the same code, the last one is used, so the preferred ones are at the end.
  const all = [...preferred, ...ownEmoji.flat()].reverse()
  return new EmojiDecoder('', Object.fromEntries(all.map(({ alt, url }) => [alt, url!])))
}
export const ownDecoder = decoderOf()

export interface EmojiSet {
  pages: Emoji[][]
  decoder: EmojiDecoder
}
