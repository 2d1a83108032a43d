const PAGE = 24
const names =
  '微笑 大笑 笑哭 爱心 害羞 飞吻 调皮 得意 思考 疑问 惊讶 流泪 大哭 生气 无语 困 晕 生病 口罩 捂脸 鼓掌 赞 踩 握手 拜托 加油 OK 胜利 拥抱 玫瑰 红心 心碎 礼物 蛋糕 庆祝 红包 太阳 月亮 星星 咖啡 干杯 幸运 火 灯笼 蜡烛 福 猫 狗'.split(
    ' ',
  )
const entries = names.map((name, index) => ({ url: `${index + 1}.png`, alt: `[${name}]` }))

/** Pages of emojis, each with its picture file and its code in texts, such as "[微笑]". */
export const emojiList = pagesOf(entries)

export function pagesOf<Entry>(entries: Entry[]): Entry[][] {
  return Array.from({ length: Math.ceil(entries.length / PAGE) }, (_, page) =>
    entries.slice(page * PAGE, (page + 1) * PAGE),
  )
}
