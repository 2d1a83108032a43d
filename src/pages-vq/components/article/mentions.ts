import { drafts } from '@/common/own'

interface Mention {
  id: string
  /** Where its "@" stands, and how long "@昵称 " is. */
  at: number
  length: number
}

const KEPT = 'mentions'

/** People who are named in a text as "@昵称 ". The names move with the text; one that loses a letter goes altogether. */
export class Mentions {
  private text = ''
  private list: Mention[] = []

  /** `draft` names the text: whoever was named in it is kept as long as it is. */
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

  /** The text ends in the name that was just put in. */
  add(id: string, name: string, text: string) {
    this.follow(text)
    const length = name.length + 2
    if (text.endsWith(`@${name} `)) this.list.push({ id, at: text.length - length, length })
    this.keep()
  }

  /** After each change: the text without what is left of broken names. */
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
    // Letters typed into a name make it a word like any other.
    const broken = end > from ? touched : []
    const rest = now.slice(Math.max(to, ...broken.map(({ at, length }) => at + length - end + to)))
    this.text = now.slice(0, Math.min(from, ...broken.map(({ at }) => at))) + typed + rest
    const moved = this.text.length - before.length
    this.list = whole.map((mention) => (mention.at < from ? mention : { ...mention, at: mention.at + moved }))
    this.keep()
    return this.text
  }
}
