import { Marked } from 'marked'

/** Chinese has no spaces around bold words, and writes ranges as "3~5". Standard Markdown understands neither. */
const chinese = new Marked({
  breaks: true,
  tokenizer: {
    emStrong(source) {
      const match = /^\*\*(?=[^\s*])([^\n]*?\S)\*\*/.exec(source)
      if (!match) return false
      const [raw, text] = match
      return { type: 'strong', raw, text, tokens: this.lexer.inlineTokens(text) }
    },
    del: (source) => (source.startsWith('~~') ? false : undefined),
  },
})
export const markdownToHtml = (text: string) => chinese.parse(text, { async: false })
