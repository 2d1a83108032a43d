import { decoderOf, type Emoji, type EmojiSet } from '@/components/chat/emoji'

const names =
  'emo 比心 比心心 吃惊 大哭 躲起来 尴尬 加油 惊讶 拒绝 看书 难过 你好 生气 生气 生气 睡觉 思考 委屈 献爱心 笑哭 熊 眨眼'
const emojis = names
  .split(' ')
  .map((name, index): Emoji => ({ alt: `[${name}]`, url: `/static/img/meme/emoji_${index}.png` }))

/** Three emoji share the code "[生气]". Messages show the first of them. */
export const memes: EmojiSet = { pages: [emojis.slice(0, 12), emojis.slice(12)], decoder: decoderOf(emojis) }
