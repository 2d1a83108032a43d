import { emojiList } from '@/common/emoji'

/** A picture or a character for texts. */
export interface Emoji {
  /** What stands for it in a text, such as "[微笑]". */
  alt: string
  /** Address of the picture. */
  url?: string
}
/** The app's own, page by page. */
export const ownEmoji: Emoji[][] = emojiList.map((page) =>
  page.map(({ alt, url }) => ({ alt, url: `/static/emoji/${url}` })),
)

/** Finds the codes of one set of pictures in what people write. */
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

  /** Texts and pictures in turn. A bracketed word that is no code stays text, and so does all markup. */
  decode(text: string): (string | { code: string; url: string })[] {
    if (!this.patterns.length) return [text]
    return text
      .split(this.codes)
      .map((part, place) => (place % 2 ? { code: part, url: this.url + this.emojiMap[part] } : part))
      .filter((part) => part !== '')
  }
}

/** Finds the app's own pictures, or these before them. */
export const decoderOf = (first: Emoji[] = []) => {
  // Of pictures under one code the first one counts.
  const all = [...first, ...ownEmoji.flat()].reverse()
  return new EmojiDecoder('', Object.fromEntries(all.map(({ alt, url }) => [alt, url!])))
}
export const emojis = decoderOf()

export interface EmojiSet {
  /** What a panel offers, page by page. */
  pages: Emoji[][]
  decoder: EmojiDecoder
}
