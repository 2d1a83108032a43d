import { drafts } from '@/common/user-storage'

interface Mention {
  id: string
  /** The position of the "@", and the length of "@昵称 ". */
  at: number
  length: number
}

const DRAFT = 'mentions'

/** Users who are mentioned in a text as "@昵称 ". Deleting a character of a name removes the whole mention. */
export class Mentions {
  private text = ''
  private list: Mention[] = []

  /** `draft` is part of the key under which the text and its mentions are stored, such as an article's id. */
  constructor(private draft = '') {
    const stored = draft && drafts.get<{ text: string; list: Mention[] }>(DRAFT + draft)
    if (!stored) return
    this.text = stored.text
    this.list = stored.list
  }
  private store() {
    if (!this.draft) return
    const { text, list } = this
    if (list.length) drafts.set(DRAFT + this.draft, { text, list })
    else drafts.remove(DRAFT + this.draft)
  }

  get ids(): string[] {
    return this.list.map(({ id }) => id)
  }

  add(id: string, name: string, text: string) {
    this.update(text)
    const length = name.length + 2
    if (text.endsWith(`@${name} `)) this.list.push({ id, at: text.length - length, length })
    this.store()
  }

  /** Updates the mentions after the text has changed. If a part of a name was deleted, removes the rest, too. */
  update(newText: string): string {
    const oldText = this.text
    let start = 0
    while (start < Math.min(oldText.length, newText.length) && oldText[start] === newText[start]) start++
    let oldEnd = oldText.length
    let newEnd = newText.length
    while (oldEnd > start && newEnd > start && oldText[oldEnd - 1] === newText[newEnd - 1]) {
      oldEnd--
      newEnd--
    }
    const inserted = newText.slice(start, newEnd)

    const changed = this.list.filter(({ at, length }) => at < oldEnd && at + length > start)
    const unchanged = this.list.filter((mention) => !changed.includes(mention))
    // If characters were only inserted into a name, the mention becomes normal text.
    const broken = oldEnd > start ? changed : []
    const rest = newText.slice(Math.max(newEnd, ...broken.map(({ at, length }) => at + length - oldEnd + newEnd)))
    this.text = newText.slice(0, Math.min(start, ...broken.map(({ at }) => at))) + inserted + rest
    const shift = this.text.length - oldText.length
    this.list = unchanged.map((mention) => (mention.at < start ? mention : { ...mention, at: mention.at + shift }))
    this.store()
    return this.text
  }
}
