/**
 * Holds the engagement contract designs as fixed data. An entry joins a numbered template picture
 * with a colour and the vows, split into an array of short strings, so picking an entry of
 * `designs` gives the complete set.
 */
export interface ContractDesign {
  background: string
  colour: string
  vows: string[]
}
/**
 * The number ends up in the file name: `background(3)` gives
 * `/pages-lnq/static/engagementContract/template3.png`. A new design therefore needs a picture
 * named after its number.
 */
const background = (number: number) => `/pages-lnq/static/engagementContract/template${number}.png`
/**
 * Shared by all designs except the fifth, which sets a light colour of its own.
 */
const BROWN = '#8b4513'

export const designs: ContractDesign[] = [
  {
    background: background(1),
    colour: BROWN,
    vows: [
      '桃夭为媒，佳偶相契。',
      '灼灼其华如许，脉脉此情久长。',
      '值此吉时，共盟誓约：',
      '春赏繁花满枝，夏沐清风徐来，',
      '秋观月满西楼，冬拥暖阳入怀。',
      '不离不弃，岁岁相依；',
      '琴瑟和鸣，白首不离。',
    ],
  },
  {
    background: background(2),
    colour: BROWN,
    vows: [
      '谨以山海之名，邀日月同鉴，',
      '以爱为笺，以心为印，',
      '许四季相约之诺，',
      '携三生不渝之盟，',
      '今立此誓，天地共聪，',
      '烟火人间，携手拓星河，',
      '白首之约，并肩绘长卷。',
    ],
  },
  {
    background: background(3),
    colour: BROWN,
    vows: [
      '两姓联姻，一堂缔约。',
      '良缘永结，匹配同称。',
      '看此日桃花灼灼，宜室宜家。',
      '卜他年瓜瓞绵绵，尔昌尔炽。',
      '谨以白头之约，书向鸿笺，',
      '好将红叶之盟，载明鸳谱。',
      '',
      '此证！',
    ],
  },
  {
    background: background(4),
    colour: BROWN,
    vows: [
      '今日起，时间将见证两件事，',
      '风不能吹散的，谁不能瓦解的，',
      '是我们选择彼此时，',
      '眼里的光，心里的诚，',
      '愿岁月长河，映照此心澄澈，',
      '此志不渝。',
    ],
  },
  {
    background: background(5),
    colour: '#fffaf0',
    vows: [
      '山海为鉴，日月为证，',
      '今遇良配，得成佳偶，',
      '秋水情长，云霞锦城，',
      '四季朝夕，宜家欢喜，',
      '纵人间岁月漫长，',
      '余生愿携手共赴。',
    ],
  },
  {
    background: background(6),
    colour: BROWN,
    vows: [
      '今朝赤绳系定，琴瑟和鸣。',
      '恭请日月为证  天地共鉴',
      '望四季春秋    冷暖有相知',
      '盼苍山洱水    喜乐有分享',
      '同量天地宽    共度日月长',
      '谨愿白首永偕，共盟鸳誓。',
    ],
  },
]
