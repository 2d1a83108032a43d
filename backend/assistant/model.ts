import { createParser } from 'eventsource-parser'

export interface ModelMessage {
  role: 'system' | 'user' | 'assistant'
  content: string
}

/** The language model's server, or undefined if none is connected. */
export const modelServer = () => {
  const { AI_URL, AI_MODEL = '', AI_KEY } = process.env
  return AI_URL ? { url: AI_URL.replace(/\/*$/, '/chat/completions'), model: AI_MODEL, key: AI_KEY } : undefined
}

/** How long to wait for more text or thoughts, in ms. */
const MAX_SILENCE_MS = 90_000
/** Maximum length of an answer. */
const MAX_LENGTH = 10_000
/** Maximum length of an answer with the model's thoughts. */
const MAX_RECEIVED = 100_000
/** The last piece of an answer that was cut off because of its length. */
export const CUT_OFF = '\n\n（回答太长，没有写完。请把问题问得小一点，再问一次。）'

/** Thoughts of a model in its text. Many servers send them separately. */
const HIDDEN_BLOCKS = /<(think|thinking|reasoning|reflection)>[^]*?(<\/\1>|$)/gi
/** Returns how much of a text can be shown: a link, a tag or an address at its end may still be incomplete. */
function completeLength(text: string): number {
  // The lookbehind keeps this fast for long texts without punctuation.
  const lastWord = text.search(/(?<![^\s，。！？；：、])[^\s，。！？；：、]*$/)
  const openLink = text.indexOf('[', Math.max(text.lastIndexOf('\n'), text.lastIndexOf(')')) + 1)
  return openLink < 0 ? lastWord : Math.min(lastWord, openLink)
}

/** Invisible: it separates characters that would otherwise form a link or an HTML tag. */
const SEPARATOR = '\u200b'
/** Keeps links to known pages only, as models invent others. */
const keepKnownLinks = (text: string, knownPages: Set<string>) =>
  text
    .split(/(!?\[[^[\]\n]*\]\([^()\n]*\))/)
    .map((part, index) => {
      const [, label, url] = (index % 2 && /^!?\[(.*)\]\((.*)\)$/.exec(part)) || []
      if (url !== undefined && !part.startsWith('!') && knownPages.has(url)) return `[${separate(label)}](${url})`
      return separate(label ?? part)
    })
    .join('')
const separate = (text: string) =>
  text.replace(/\](?=[([:])|<(?=[a-z/!?])|:(?=\/\/)|www(?=\.)|@/gi, (match) => match + SEPARATOR)

interface Chunk {
  choices?: {
    /** Servers use different names for the model's thoughts. */
    delta?: { content?: string | null; reasoning_content?: string | null; reasoning?: string | null }
    finish_reason?: string | null
  }[]
  error?: unknown
}

/**
 * Asks the language model. Yields the answer as Markdown with links to `knownPages` only. Throws if the server fails,
 * also in the middle of an answer.
 */
export async function* askModel(
  messages: ModelMessage[],
  { knownPages, signal }: { knownPages: Set<string>; signal: AbortSignal },
): AsyncGenerator<string> {
  const { url, model, key } = modelServer()!
  const silence = new AbortController()
  const timer = setTimeout(() => silence.abort(new Error('The language model has stopped answering.')), MAX_SILENCE_MS)
  try {
    const response = await fetch(url, {
      method: 'POST',
      headers: { 'content-type': 'application/json', ...(key && { authorization: `Bearer ${key}` }) },
      body: JSON.stringify({ model, messages, stream: true }),
      signal: AbortSignal.any([signal, silence.signal]),
      // Another server hasn't got the user's consent.
      redirect: 'error',
    })
    if (!response.ok || !response.body) throw new Error(`The language model responds with status ${response.status}.`)

    let received = ''
    let thoughtsLength = 0
    /** Why the answer has ended: "length" if it was cut off. */
    let finish: string | null | undefined
    const parser = createParser({
      onEvent({ data }) {
        if (data === '[DONE]') return void (finish ||= 'stop')
        const { choices: [choice] = [], error } = JSON.parse(data) as Chunk
        if (error) throw new Error('The language model reports an error.')
        const { content, reasoning_content, reasoning } = choice?.delta ?? {}
        const thoughts = reasoning_content || reasoning || ''
        received += content ?? ''
        thoughtsLength += thoughts.length
        if (content || thoughts) timer.refresh()
        finish ||= choice?.finish_reason
      },
    })
    let text = ''
    let shown = 0
    const decoder = new TextDecoder()
    for await (const bytes of response.body as unknown as AsyncIterable<Uint8Array>) {
      parser.feed(decoder.decode(bytes, { stream: true }))
      text = received.replace(HIDDEN_BLOCKS, '').trimStart()
      if (text.length > MAX_LENGTH || received.length + thoughtsLength > MAX_RECEIVED) finish = 'length'
      const end = finish && finish !== 'length' ? text.length : completeLength(text)
      if (end > shown) {
        yield keepKnownLinks(text.slice(shown, end), knownPages)
        shown = end
      }
      if (finish) break
    }
    if (!finish || !shown) throw new Error('The connection to the language model has ended early.')
    const isCodeOpen = text.slice(0, shown).split('```').length % 2 === 0
    if (isCodeOpen) yield '\n```'
    if (finish === 'length') yield CUT_OFF
  } finally {
    clearTimeout(timer)
    silence.abort()
  }
}
