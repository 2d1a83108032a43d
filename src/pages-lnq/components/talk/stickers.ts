interface Sticker {
  url: string
  /** Stands for the sticker in messages, such as "[lunet_3]". */
  code: string
  /** For screen readers. */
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
/** The numbers in the file names have gaps. */
export const stickerSets = [
  set('lunet', 'Lunetta表情包', LOVE, (index) => `emoji1/emoji${index + 1}`),
  set('guofeng', '国风表情包', FESTIVE, (index) =>
    index < 10 ? `emoji2/emoji${index < 8 ? index + 1 : index + 2}` : `emoji3/emoji${index - 8}`,
  ),
  set('emoji3', '表情包3', ANIMALS, (index) => `emoji4/emoji (${index < 7 ? index + 1 : index + 2})`),
]
const stickers = stickerSets.flatMap((set) => set.stickers)

/** In a text field, each sticker is a private Unicode character and a wide space. */
const FIRST_CHARACTER = 0xe000
const WIDE_SPACE = '\u2003'
const CHARACTER_RANGE = `[\\u${FIRST_CHARACTER.toString(16)}-\\u${(FIRST_CHARACTER + stickers.length - 1).toString(16)}]`
const characterAt = (index: number) => String.fromCharCode(FIRST_CHARACTER + index)
const CODE = /\[(?:lunet|guofeng|emoji3)_\d+\]/g
const STICKERS = new RegExp(`${CHARACTER_RANGE}${WIDE_SPACE}?`, 'g')

const indexOf = (code: string) => stickers.findIndex((sticker) => sticker.code === code)
const toCharacter = (code: string) => {
  const index = indexOf(code)
  return index < 0 ? code : characterAt(index) + WIDE_SPACE
}
/** Replaces stickers with their codes, for sending. */
export const toCodes = (typed: string) =>
  typed.replace(STICKERS, (sticker) => stickers[sticker.charCodeAt(0) - FIRST_CHARACTER].code)
/** Replaces codes with stickers, for a text field. */
export const toCharacters = (text: string) => text.replace(CODE, toCharacter)

const INCOMPLETE_CODE = /\[(?:lunet|guofeng|emoji3)(?!_\d+\])(?:_\d*)?/g
/** Corrects a text after each change: deletes half-deleted stickers and replaces typed codes. */
export function editStickers(typed: string, before: string): string {
  const isShorter = typed.length < before.length
  const corrected = isShorter
    ? typed.replace(new RegExp(`${CHARACTER_RANGE}(?!${WIDE_SPACE})`, 'g'), '').replace(INCOMPLETE_CODE, '')
    : toCharacters(typed).replace(STICKERS, (sticker) => sticker[0] + WIDE_SPACE)
  return corrected.replace(new RegExp(`(?<!${CHARACTER_RANGE})${WIDE_SPACE}`, 'g'), '')
}

export type Part = string | Sticker
/** Splits a text into strings and stickers. Unknown codes stay text. */
export function partsOf(text: string): Part[] {
  const parts: Part[] = []
  let end = 0
  const coded = toCodes(text)
  for (const match of coded.matchAll(CODE)) {
    const sticker = stickers[indexOf(match[0])]
    if (!sticker) continue
    if (match.index > end) parts.push(coded.slice(end, match.index))
    parts.push(sticker)
    end = match.index + match[0].length
  }
  const rest = coded.slice(end)
  return rest || !parts.length ? [...parts, rest] : parts
}

/** In characters. */
const MAX_PREVIEW = 20
export function previewOf(content?: string | null, type?: number | string | null): string {
  if (!content) return ''
  if (Number(type) === 1 || type === 'image') return '【图片】'
  if (Number(type) === 3 || type === 'voice') return '【语音】'
  const characters = [...content.replace(CODE, '【表情】')]
  return characters.slice(0, MAX_PREVIEW).join('') + (characters.length > MAX_PREVIEW ? '...' : '')
}
