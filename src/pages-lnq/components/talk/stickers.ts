interface Sticker {
  url: string
  /** The code in a message: "[lunet_3]". */
  code: string
  /** The description for screen readers. */
  name: string
}
interface StickerSet {
  title: string
  stickers: Sticker[]
}

const set = (code: string, title: string, names: string, file: (index: number) => string): StickerSet => ({
  title,
  stickers: names.split(' ').map((name, index) => ({
    url: `/pages-lnq/static/chat/${file(index)}.png`,
    code: `[${code}_${index}]`,
    name,
  })),
})
const LOVE =
  '花痴 飞吻 爱心 脸红 眨眼 拥抱 惊艳 亲亲 融化 感动 情书 一箭穿心 两颗心 闪亮的心 心动 花束 戒指 唇印 比心 婚礼'
const FESTIVE = '灯笼 红包 龙 熊猫 荷花 茶壶 月饼 饺子 鞭炮 折扇 樱花 鲤鱼旗 橘子 圆月 筷子 松竹 风筝 卷轴 凤凰 寿桃'
const ANIMALS = '猫 狗 兔子 熊 熊猫 狐狸 仓鼠 考拉 老虎 狮子 猪 青蛙 猴子 小鸡 企鹅 独角兽 猫头鹰 老鼠 奶牛 北极熊 狼'
/** The stickers of the dating mini-app. The numbers of their files have gaps. */
export const stickerSets = [
  set('lunet', 'Lunetta表情包', LOVE, (index) => `emoji1/emoji${index + 1}`),
  set('guofeng', '国风表情包', FESTIVE, (index) =>
    index < 10 ? `emoji2/emoji${index < 8 ? index + 1 : index + 2}` : `emoji3/emoji${index - 8}`,
  ),
  set('emoji3', '表情包3', ANIMALS, (index) => `emoji4/emoji (${index < 7 ? index + 1 : index + 2})`),
]
const stickers = stickerSets.flatMap((set) => set.stickers)

/** In a text field, a sticker is a private character followed by a wide space. */
const FIRST_LETTER = 0xe000
const ROOM = '\u2003'
const LETTER = `[\\u${FIRST_LETTER.toString(16)}-\\u${(FIRST_LETTER + stickers.length - 1).toString(16)}]`
const letterOf = (index: number) => String.fromCharCode(FIRST_LETTER + index)
const CODE = /\[(?:lunet|guofeng|emoji3)_\d+\]/g
const LETTERS = new RegExp(`${LETTER}${ROOM}?`, 'g')

const placeOf = (code: string) => stickers.findIndex((sticker) => sticker.code === code)
const toLetter = (code: string) => {
  const place = placeOf(code)
  return place < 0 ? code : letterOf(place) + ROOM
}
/** Converts typed text for sending. */
export const toCodes = (typed: string) =>
  typed.replace(LETTERS, (letter) => stickers[letter.charCodeAt(0) - FIRST_LETTER].code)
/** Converts a message for the text field. */
export const toLetters = (text: string) => text.replace(CODE, toLetter)

/** The incomplete code of a sticker. */
const UNFINISHED = /\[(?:lunet|guofeng|emoji3)(?!_\d+\])(?:_\d*)?/g
/**
 * Corrects the text after each change. A sticker's character and its space are deleted together, and a typed code
 * becomes a sticker.
 */
export function editStickers(typed: string, before: string): string {
  const isShorter = typed.length < before.length
  const whole = isShorter
    ? typed.replace(new RegExp(`${LETTER}(?!${ROOM})`, 'g'), '').replace(UNFINISHED, '')
    : toLetters(typed).replace(LETTERS, (letter) => letter[0] + ROOM)
  return whole.replace(new RegExp(`(?<!${LETTER})${ROOM}`, 'g'), '')
}

export type Part = string | Sticker
/** Splits a text into words and stickers. Unknown codes stay text. */
export function partsOf(text: string): Part[] {
  const parts: Part[] = []
  let from = 0
  for (const { 0: found, index } of toCodes(text).matchAll(CODE)) {
    const place = placeOf(found)
    if (place < 0) continue
    if (index > from) parts.push(toCodes(text).slice(from, index))
    parts.push(stickers[place])
    from = index + found.length
  }
  const rest = toCodes(text).slice(from)
  return rest || !parts.length ? [...parts, rest] : parts
}

const PREVIEW = 20
/** A message as one line for a list. */
export function previewOf(content?: string | null, type?: number | string | null): string {
  if (!content) return ''
  if (Number(type) === 1 || type === 'image') return '【图片】'
  if (Number(type) === 3 || type === 'voice') return '【语音】'
  const letters = [...content.replace(CODE, '【表情】')]
  return letters.length > PREVIEW ? letters.slice(0, PREVIEW).join('') + '...' : letters.join('')
}
