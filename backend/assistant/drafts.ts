/*
 * Writes ready-to-use texts from templates: introductions, résumés, job advertisements and
 * advertisements. The `asksFor…` functions tell which kind a question wants, and the matching
 * `write…` function fills in what it finds in the question, mainly the trade and the years of
 * experience. What stays unknown becomes a blank for the user to fill in, or the function returns
 * `undefined`. `turn` rotates the variable parts, so a user who asks again gets another version.
 */
import { openPositions } from '../vq/positions'
import { trades, type Trade } from './trades'

/**
 * The first trade whose pattern matches wins, so their order matters. The patterns must not have
 * the `g` flag, as `test` would then continue from the previous match and skip some questions.
 */
const tradeOf = (question: string) => trades.find(({ words }) => words.test(question))
/**
 * Starts each line with `>` so that the list stays inside the Markdown quote around it.
 */
const list = (points: string[]) => points.map((point) => `> - ${point}`).join('\n')
/** Finds "五年" in "我做了五年水电工". */
const yearsIn = (question: string) => /([一二两三四五六七八九十\d]+)\s*年/.exec(question)?.[0].replace(/\s/g, '')

export const asksForIntroduction = (question: string) => /自我介绍|介绍(一下)?自己/.test(question)

/** Writes an introduction for interviews, or a template if the question names no trade. */
export function writeIntroduction(question: string, turn: number): string {
  const trade = tradeOf(question)
  if (!trade) {
    const openings = ['大家好，我叫___，来自___。', '大家好，很高兴认识各位，我是___。']
    return [
      '这样介绍，一分钟以内说完：',
      `> ${openings[turn % openings.length]}我现在在___做___，平时喜欢___。\n>\n> 朋友说我___，遇到事情会___。希望在这里___，请大家多多关照。`,
      '告诉我您做什么工作、做了几年，我可以写得更具体，例如“写一段自我介绍，我做了五年水电维修”。',
    ].join('\n\n')
  }
  const { name, duties, strengths } = trade
  const years = yearsIn(question)
  // Rotates the strengths without repeating one: with three of them and a `turn` of 1, the order
  // is 1, 2, 0.
  const [first, second] = strengths.map((_, index) => strengths[(index + turn) % strengths.length])
  return [
    '面试时可以这样说：',
    `> 您好，我叫___，${years ? `做了${years}${name}` : `从事${name}工作`}。平时主要负责${duties.slice(0, 2).join('、')}。\n>\n> 同事说我${first}，${second}。希望有机会加入，把这份工作长期做好。`,
    '需要写进简历的版本，就说“写一段自我评价”。',
  ].join('\n\n')
}

export const asksForResume = (question: string) => /简历|自我评价|求职信|个人优势|工作经历/.test(question)

/** Writes lines for a résumé and lists matching open positions. Returns `undefined` if the question names no trade. */
export function writeResume(question: string, turn: number): string | undefined {
  const trade = tradeOf(question)
  if (!trade) return
  const { name, duties, strengths } = trade
  const years = yearsIn(question)
  const [first, second, third] = strengths.map((_, index) => strengths[(index + turn) % strengths.length])
  const experience = years ? `${years}${name}经验` : `熟悉${name}工作`
  // `openingsFor` returns an empty text if nothing matches. The filter at the end drops it, which
  // avoids a gap between the paragraphs.
  return [
    `按${name}的岗位，我写了一版，可以直接用：`,
    `**自我评价**\n\n> ${experience}，${first}，${second}。${third}。希望加入一个踏实做事的团队，长期发展。`,
    `**工作经历这样写**\n\n${list(duties.map((duty) => `负责${duty}`))}\n> - 用一个数字收尾，例如“每月服务___位客户，好评___%”`,
    openingsFor(trade, question),
    '写好后可以存进[我的简历](/pages-vq/worker/user)。',
  ]
    .filter(Boolean)
    .join('\n\n')
}

const MAX_POSITIONS = 500

function openingsFor({ words }: Trade, question: string): string {
  // Can't be `null`, as the trade was chosen because this pattern matches the same question.
  const [tradeWord] = words.exec(question)!
  // The pattern may cover several words for one trade. Positions that contain the very word the
  // user wrote come first, and the others keep their order, because sorting is stable.
  const matches = openPositions({}, { limit: MAX_POSITIONS })
    .filter(({ position }) => words.test(position.postName))
    .sort((a, b) => Number(b.position.postName.includes(tradeWord)) - Number(a.position.postName.includes(tradeWord)))
  if (!matches.length) return ''
  const rows = matches.slice(0, 3).map(({ position: { id, postName, salaryLow, salaryUp }, company }) => {
    // A negative lower bound stands for a salary to be negotiated, so no range is shown.
    const salary = salaryLow < 0 ? '面议' : `${salaryLow}～${salaryUp}元`
    return `- [${postName}](/pages-vq/enterprise/xiangqing?tszwid=${id}) ${salary} · ${company.fullName}`
  })
  return `**正在招聘**\n\n${rows.join('\n')}`
}

export const asksForRecruiting = (question: string) => /招聘.{0,8}(启事|广告|信息|文案)|招人|招工/.test(question)

export function writeJobAdvert(question: string): string {
  const { name, duties, strengths } = tradeOf(question) ?? {
    name: '___',
    duties: ['___', '___'],
    strengths: ['认真负责、乐于沟通', '有相关经验者优先'],
  }
  return [
    '一份说得清楚的招聘启事，能省下一半的沟通：',
    `> **诚聘${name}人员**\n>\n> 工作内容\n${list(duties)}\n>\n> 我们希望您\n${list(strengths)}\n>\n> 我们提供\n${list(['月薪___至___元，每月___日准时发放', '缴纳社保，每周休息___天', '工作地点：___'])}`,
    '请不要写性别、年龄等限制，也不要收取押金。填好后可以在[管理中心](/pages/article/enter)发布职位。',
  ].join('\n\n')
}

export const asksForAdvert = (question: string) => /广告|文案|宣传|推广|朋友圈|传单|标语|口号/.test(question)

/** Finds "手工皂" in "帮我写一条手工皂的广告". */
const subjectOf = (question: string) =>
  /(?:写|做|拟|想|来|为|给)(?:我|一下)?(?:[一几两三]?[个条份段则篇句])?(?:关于|卖)?(.{1,12}?)(?:的)?(?:朋友圈|广告|文案|宣传|推广|传单|标语|口号)/.exec(
    question.replace(/^.*?(?:帮我|请|替我)/, ''),
  )?.[1]

/** Finds "纯手工" in "写一条手工皂的广告，纯手工". */
const detailIn = (question: string) =>
  /(?:广告|文案|宣传|推广|传单|标语|口号)[^，。,:：]*[，。,:：]\s*(.+?)[。！!]*$/.exec(question)?.[1]

const openings = ['想找靠谱的', '还在四处打听', '身边有人需要']
/**
 * Writes three advertisements of different length. Returns `undefined` if the question doesn't say what to advertise.
 */
export function writeAdvert(question: string, turn: number): string | undefined {
  const trade = tradeOf(question)
  // The wording of the question goes before the trade's name. In '帮我写一条手工皂的广告', everything up to
  // '帮我' is removed, then '写一条' is skipped and '手工皂' remains as the subject.
  const subject = subjectOf(question) ?? trade?.name
  if (!subject) return
  const detail = detailIn(question)
  const { slogan, points } = trade?.offer ?? {
    slogan: `好${subject}，用过就知道`,
    points: [...(detail ? [] : ['最打动人的一点：___']), '价格和优惠：___', '在哪里可以买到：___'],
  }
  // Without a detail from the user, a selling point of the trade is used. The points of the
  // fallback above contain blanks, so they don't become a reason, and the slogan takes its place.
  const reason = detail ?? (trade?.offer && points[turn % points.length])
  const invitation = trade?.offer ? '今天预约，明天就能安排，私信我留个时间。' : '需要的朋友私信我，当天就能安排。'
  return [
    `为“${subject}”写了三种长度：`,
    `**一句话**\n\n> ${slogan}。`,
    `**朋友圈**\n\n> ${openings[turn % openings.length]}${subject}？${reason ? reason + '。' : slogan + '。'}${invitation}`,
    `**传单**\n\n> **${subject}｜${slogan}**\n${list([...(detail ? [detail] : []), ...points, '联系电话：___'])}`,
    '“最好”“第一”“百分百”这类说法不能写进广告，我已经避开了。',
  ].join('\n\n')
}
