import { EMERGENCY_NOTE } from 'records/emergencies'
import { articles, type Article } from '../shared/text/articles'
import { people, userIdIn } from '../shared/request/people'
import { between } from '../shared/store'
import { signatureOf } from '../zvra/articles'
import { providers } from '../zvra/providers'
import { guides, type Guide } from './guides'

const areas: Record<
  string,
  {
    page(article: Article): string
    quoteIntro: string
    /** Whether articles are about health, so that a quote begins with the emergency number. */
    isHealth?: boolean
    furtherHelp?(question: string): string
  }
> = {
  vq: {
    page: ({ id }) => `/pages-vq/article/index?id=${id}&type=1`,
    quoteIntro: '分享过自己的办法',
    furtherHelp: (question) =>
      /修|漏|滴|堵|装|洗|跳闸|空调|热水器|搬家/.test(question)
        ? '自己不方便动手？可以[预约师傅上门](/pages/tabbar/enterprise)。'
        : '',
  },
  pmz: {
    page: ({ id, personId }) =>
      `/pages-pmz/tabbar/babyaskme/babyaskmeinfo?id=${id}&authorId=${userIdIn('pmz', personId)}`,
    quoteIntro: '这样回答过',
    isHealth: true,
  },
  frs: { page: ({ id }) => `/pages-frs/home/zixunDetail?id=${id}`, quoteIntro: '写过' },
  kvr: {
    page: ({ id, category }) => `/pages-kvr/zor/laohuangli/xinwen?id=${id}&style=0&titletypes=${category}`,
    quoteIntro: '讲过这个故事',
  },
  zvra: {
    page: ({ id }) => `/pages-qf/home/articleDetails?id=${id}`,
    quoteIntro: '写过',
    isHealth: true,
    furtherHelp: () => '以上内容不能代替诊断。不舒服持续或加重时，请[在线问医生](/pages-qf/tabbar/index)。',
  },
}

const FILLER_WORDS =
  /请问|帮我|写一?[封份条段个篇]|告诉我|我想知道|怎么办|怎么样|怎么|怎样|如何|准备|什么|为什么|哪些|哪个|可以|应该|需要|能不能|能吃|能喝|要不要|有没有|多少|处理|病人|患者|是不是|一下|一个|最近|我家|家里|我的|您好|你好|谢谢|推荐|介绍|注意|不爱|不想|不肯|总是|老是|一直|讲个|[的了吗呢吧啊呀我你您是在有和与就都也很]/g

/** Further search terms, by a word in the question. */
const synonyms: Record<string, string> = {
  看书: '阅读',
  读书: '阅读',
  臭味: '异味',
  漏水: '滴水',
  停电: '跳闸',
  血压高: '量血压',
  肚子痛: '肚子疼',
  胃疼: '胃不好 早餐',
  胃痛: '胃不好 早餐',
  胸闷: '胸口疼',
  不肯睡: '才能睡',
  发火: '吼了孩子',
  哭闹: '大哭',
  摔: '跌倒',
  水烫: '烫伤 凉水',
  烫到: '烫伤 凉水',
  什么科: '挂号 科室',
  哪个科: '挂号 科室',
  睡不着: '失眠',
  上香: '祭拜',
  中秋: '嫦娥',
  七夕: '牛郎织女',
  春节: '年的传说',
  发不出工资: '现金流',
  资金链: '现金流',
}
const withSynonyms = (question: string) =>
  question +
  Object.entries(synonyms)
    .filter(([term]) => question.includes(term))
    .map(([, synonym]) => ' ' + synonym)
    .join('')

/** Chinese has no spaces, so compare pairs of characters. */
function characterPairs(text: string): Set<string> {
  const pairs = new Set<string>()
  for (const [part] of text.toLowerCase().matchAll(/[\p{L}\p{N}]+/gu)) {
    for (let at = 0; at < part.length - 1; at++) pairs.add(part.slice(at, at + 2))
  }
  return pairs
}
const textFromHtml = (html: string) => html.replace(/<\/(p|h\d|li|div)>|<br *\/?>/g, '\n').replace(/<[^<>]*>/g, '')
/** Escapes Markdown, so that quoted texts can't contain links or HTML. */
const escapeMarkdown = (text: string) => text.replace(/[\\`*_[\]<>#|~:.@]/g, '\\$&')

/** Phrases in posts that ask for help. Such posts aren't quoted as advice. */
const HELP_REQUEST =
  /求(?:教|推荐|指点|各位|大家|大神|前辈)|(?<!\p{Script=Han})求助|请教|请问|想听听|帮帮我|在线等|急死|有没有[^。！]*[？?]|(?:大家|各位|谁|哪位)[^。！，]*[？?]/u
const ADVICE = /[：:]|先|别|可以|建议|试试|记得|不要|不用|就好|就够/
function asksForHelp({ title, content }: Article): boolean {
  const text = textFromHtml(content)
    .replace(/“[^”]*”/g, '')
    .trim()
  const [first, ...rest] = title ? [title, text] : text.split('\n')
  const body = rest.join('\n')
  return HELP_REQUEST.test(title ? body : text) || (/[？?]\s*$/.test(first) && !ADVICE.test(body))
}

/** Returns the current professional title of a health article's author. Empty for other authors. */
const positionOf = ({ area, personId }: Article) => (area === 'zvra' ? signatureOf(personId).position : '')

/** Anybody can register as a doctor. Only those who have treated some patients are quoted. */
const MIN_PATIENTS = 10
const isExperienced = ({ personId }: Article) =>
  Boolean(providers.first({ personId, receptionCount: between(MIN_PATIENTS, Number.MAX_SAFE_INTEGER) }))

/** If a question names one of these, only articles that mention it are quoted: other advice could be dangerous. */
const conditions = [
  /孕|怀了|怀着/,
  /哺乳|喂奶|母乳/,
  /月子|产后|生完|刚生/,
  /化疗/,
  /手术|术后|刀口|拆线/,
  /过敏/,
  /成人|大人/,
  // An article about nodules in the lungs doesn't answer a question about the thyroid.
  /甲状腺/,
  /乳腺|乳房/,
  /肺/,
  /肝/,
  /肾/,
  /胆/,
  /嗓|喉/,
  /咳/,
  /腹泻|拉肚子/,
  /阿司匹林/,
  /布洛芬/,
]

const adults = /我|降压|老人|老公|老婆|丈夫|妻子|爱人|[爸妈爷奶]|父亲|母亲|外公|外婆|姥/
const children = /孩|宝|娃|婴|儿子|女儿|儿童|小儿|孙|侄|外甥/
/** Whether an article about children would answer a question about an adult, such as with doses that are too low. */
const isForOthers = (question: string, { area, title }: Article) =>
  area === 'zvra' && children.test(title) && adults.test(question) && !children.test(question)

interface Text {
  title: string
  content: string
  guide?: Guide
  article?: Article
}
/** Words about people and time are less important than the topic. */
const COMMON_WORDS = new Set(['孩子', '小孩', '宝宝', '老人', '晚上', '早上', '今天', '每天', '第一', '一次'])
const COMMON_WORD_WEIGHT = 0.25
/** Weight of matches in the title. Those in the text count 1. */
const TITLE_WEIGHT = 2.5
/** A text that contains the whole question, but not in its title, has a score of 1. */
const MIN_SCORE = 0.34
const MIN_MENTIONS = 2
/** Health articles need more, as "糖尿病" alone has two. */
const MIN_HEALTH_MENTIONS = 3
/** Pairs with "不" say little about the topic: "机不" is in both "手机不见" and "洗衣机不转". */
const isDistinctive = (pair: string) => !pair.includes('不')
const MAX_TEXTS = 200
const MIN_RELATIVE_SCORE = 0.5

function search(question: string, onlyArea?: string): Text[] {
  const questionPairs = [...characterPairs(withSynonyms(question).replace(FILLER_WORDS, ' '))]
  // A request for a story needn't contain words from its title.
  const stories = questionPairs.includes('故事')
    ? articles.find({ area: 'kvr' }, { newest: true, limit: MAX_TEXTS })
    : []
  const namedConditions = conditions.filter((condition) => condition.test(question))
  const matchingArticles = [...articles.bestMatches(questionPairs, MAX_TEXTS), ...stories]
  const texts: Text[] = [
    ...(onlyArea ? [] : guides).map((guide) => ({ title: guide.question + guide.words, content: guide.answer, guide })),
    ...[...new Map(matchingArticles.map((article) => [article.id, article])).values()]
      .filter(({ area }) => (onlyArea ? area === onlyArea : areas[area]))
      // Leave out paid articles.
      .filter(({ details }) => !details.cents)
      .filter((article) => !asksForHelp(article))
      .filter((article) => article.area !== 'zvra' || isExperienced(article))
      .filter((article) => !isForOthers(question, article))
      .filter(({ title, content }) => namedConditions.every((condition) => condition.test(title + content)))
      .map((article) => ({
        title: article.title + (article.area === 'kvr' ? ' 故事' : ''),
        content: textFromHtml(article.content),
        article,
      })),
  ]
  // A blood pressure or heart rate of 120 has nothing to do with the emergency number.
  const isMeasured = !/[打叫拨]了? ?120|120.{0,3}电话/.test(question)
  const pairsOf = (text: string) => characterPairs(isMeasured ? text.replaceAll('120', ' ') : text)
  const candidates = texts.map((text) => ({ text, title: pairsOf(text.title), content: pairsOf(text.content) }))
  const total = guides.length + articles.count()
  // Rare pairs have a higher weight.
  const weights = questionPairs.map((pair) => {
    const count = candidates.filter(({ title, content }) => title.has(pair) || content.has(pair)).length
    return Math.log(1 + total / (1 + count)) * (COMMON_WORDS.has(pair) ? COMMON_WORD_WEIGHT : 1)
  })
  const totalWeight = weights.reduce((sum, weight) => sum + weight, 0)
  return candidates
    .filter(({ text, title, content }) => {
      const topicPairs = questionPairs.filter((pair) => !COMMON_WORDS.has(pair))
      const isMentioned = (pair: string) => title.has(pair) || content.has(pair)
      return (
        topicPairs.some((pair) => title.has(pair) && isDistinctive(pair)) ||
        topicPairs.filter(isMentioned).length >= (text.article?.area === 'zvra' ? MIN_HEALTH_MENTIONS : MIN_MENTIONS)
      )
    })
    .map(({ text, title, content }) => ({
      text,
      score: questionPairs.reduce(
        (sum, pair, place) => sum + weights[place] * (title.has(pair) ? TITLE_WEIGHT : content.has(pair) ? 1 : 0),
        0,
      ),
    }))
    .filter(({ score }) => totalWeight && score / totalWeight >= MIN_SCORE)
    .sort((a, b) => b.score - a.score)
    .filter(({ score }, _, [best]) => score > best.score * MIN_RELATIVE_SCORE)
    .map(({ text }) => text)
}

const titleOf = ({ title, content }: Article) => title || textFromHtml(content).split('\n')[0].slice(0, 24)
const link = (article: Article) => `[《${escapeMarkdown(titleOf(article))}》](${areas[article.area].page(article)})`

/**
 * Returns the best guide or a quote from the best article, with links to further articles. Returns `undefined` if
 * nothing matches.
 */
export function lookUp(question: string, onlyArea?: string): string | undefined {
  const guide = onlyArea ? undefined : guides.find(({ pattern }) => pattern?.test(question))
  if (guide) return guide.answer
  const results = search(question, onlyArea)
  const [best] = results
  if (!best) return
  const furtherArticles = results.flatMap(({ article }) => article ?? []).filter((article) => article !== best.article)
  const furtherReading = furtherArticles.length
    ? `**还可以看看**\n\n${furtherArticles
        .slice(0, 2)
        .map((article) => `- ${link(article)}`)
        .join('\n')}`
    : ''
  if (best.guide) {
    const { answer, isHealth } = best.guide
    return [isHealth && EMERGENCY_NOTE, answer, furtherReading].filter(Boolean).join('\n\n')
  }

  const article = best.article!
  const author = people.get(article.personId)?.nickname ?? '有人'
  const position = positionOf(article)
  const { quoteIntro, isHealth, furtherHelp } = areas[article.area]
  const text = best.content
    .trim()
    .split('\n')
    .map((line) => `> ${escapeMarkdown(line)}`)
    .join('\n>\n')
  return [
    isHealth && EMERGENCY_NOTE,
    `${position ? `${position}**${escapeMarkdown(author)}**` : `**${escapeMarkdown(author)}**`}${quoteIntro}：`,
    `${text}\n>\n> ${link(article)}`,
    furtherReading,
    furtherHelp?.(question + article.title),
  ]
    .filter(Boolean)
    .join('\n\n')
}
