import { emojiList } from '@/common/emoji'

interface Emoji {
  /** What stands for the picture in a text, such as "[微笑]". */
  code: string
  url: string
}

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
  decode(text: string): (string | Emoji)[] {
    if (!this.patterns.length) return [text]
    return text
      .split(this.codes)
      .map((part, place) => (place % 2 ? { code: part, url: this.url + this.emojiMap[part] } : part))
      .filter((part) => part !== '')
  }
}

/** The app's own pictures. */
export const emojis = new EmojiDecoder(
  '/static/emoji/',
  Object.fromEntries(emojiList.flat().map(({ alt, url }) => [alt, url])),
)
