import { emojiList } from '@/common/emoji'

export interface Emoji {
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

  get all(): Emoji[] {
    return Object.keys(this.emojiMap).map(this.emoji, this)
  }

  /** Texts and pictures in turn. A bracketed word that is no code stays text, and so does all markup. */
  decode(text: string): (string | Emoji)[] {
    if (!this.patterns.length) return [text]
    return text
      .split(this.codes)
      .map((part, place) => (place % 2 ? this.emoji(part) : part))
      .filter((part) => part !== '')
  }

  private emoji(code: string): Emoji {
    return { code, url: this.url + this.emojiMap[code] }
  }
}

/** The app's own pictures. */
export const emojis = new EmojiDecoder(
  '/static/emoji/',
  Object.fromEntries(emojiList.flat().map(({ alt, url }) => [alt, url])),
)
