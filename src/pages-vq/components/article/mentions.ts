import { drafts } from '@/common/user-storage'

interface Mention {
  id: string
  /** The position of the "@", and the length of "@昵称 ". */
  at: number
  length: number
}

const KEPT = 'mentions'

/**
 * Users who are mentioned in a text as "@昵称 ". Their positions are updated when the text changes. Deleting a character
 * of a name removes the whole mention.
 */
export class Mentions {
  private text = ''
  private list: Mention[] = []

  /** `draft` is the text's key. Its mentions are stored as long as the draft. */
  constructor(private draft = '') {
    const kept = draft && drafts.get<{ text: string; list: Mention[] }>(KEPT + draft)
    if (!kept) return
    this.text = kept.text
    this.list = kept.list
  }
  private keep() {
    if (!this.draft) return
    const { text, list } = this
    if (list.length) drafts.set(KEPT + this.draft, { text, list })
    else drafts.remove(KEPT + this.draft)
  }

  get ids(): string[] {
    return this.list.map(({ id }) => id)
  }

  /** Called when a name was inserted at the end of the text. */
  add(id: string, name: string, text: string) {
    this.follow(text)
    const length = name.length + 2
    if (text.endsWith(`@${name} `)) this.list.push({ id, at: text.length - length, length })
    this.keep()
  }

  /** Called after each change. Returns the text without the rest of broken mentions. */
  follow(now: string): string {
    const before = this.text
    let from = 0
    while (from < Math.min(before.length, now.length) && before[from] === now[from]) from++
    let end = before.length
    let to = now.length
    while (end > from && to > from && before[end - 1] === now[to - 1]) {
      end--
      to--
    }
    const typed = now.slice(from, to)

    const touched = this.list.filter(({ at, length }) => at < end && at + length > from)
    const whole = this.list.filter((mention) => !touched.includes(mention))
    // If characters were only inserted into a name, the mention becomes normal text.
    const broken = end > from ? touched : []
    const rest = now.slice(Math.max(to, ...broken.map(({ at, length }) => at + length - end + to)))
    this.text = now.slice(0, Math.min(from, ...broken.map(({ at }) => at))) + typed + rest
    const moved = this.text.length - before.length
    this.list = whole.map((mention) => (mention.at < from ? mention : { ...mention, at: mention.at + moved }))
    this.keep()
    return this.text
  }
}
