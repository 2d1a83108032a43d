import { EMERGENCY_NOTE } from 'records/emergencies'
import { articles, type Article } from '../shared/text/articles'
import { people, userIdIn } from '../shared/request/people'
import { between, oneOf } from '../shared/store'
import { signatureOf } from '../zvra/articles'
import { providers } from '../zvra/providers'
import { guidesFor } from './guides'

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

/** Question words, which say nothing about the topic. */
const QUESTION_WORDS =
  /请问|怎么办|怎么样|怎么|怎样|如何|为什么|什么时候|什么|哪些|哪个|哪里|多少钱|多少|多久|可以|应该|需要|能不能|要不要|有没有|是不是|会不会|一下|一个|第一次|以后|准备|[的了吗呢吧啊呀]/g
const pairsIn = (text: string) =>
  Array.from(text.toLowerCase().matchAll(/[\p{L}\p{N}](?=([\p{L}\p{N}]))/gu), ([character, next]) => character + next)
const MIN_SHARE = 0.4
/** A single pair says little, as "手机" in "手机坏了". */
const MIN_PAIRS = 2
/**
 * Whether an article is about the question: a misleading answer is worse than none. Its title has to contain a pair of
 * the question's characters, and the whole text more.
 */
function isAbout(question: string, article: Article): boolean {
  const pairs = pairsIn(question.replace(QUESTION_WORDS, ' '))
  const text = article.title + '\n' + textFromHtml(article.content)
  const found = pairs.filter((pair) => text.toLowerCase().includes(pair))
  return (
    found.length >= Math.max(pairs.length * MIN_SHARE, Math.min(pairs.length, MIN_PAIRS)) &&
    found.some((pair) => !pair.startsWith('不') && titleOf(article).toLowerCase().includes(pair))
  )
}

const MAX_FURTHER = 2

/** Returns the articles that can be quoted as an answer, the best first. */
function findArticles(question: string, area?: string): Article[] {
  const named = conditions.filter((condition) => condition.test(question))
  const match = { area: area ?? oneOf(Object.keys(areas)) }
  return articles.bestMatches(
    question,
    match,
    (article) =>
      // Leave out paid articles.
      !article.details.cents &&
      isAbout(question, article) &&
      !asksForHelp(article) &&
      (article.area !== 'zvra' || isExperienced(article)) &&
      !isForOthers(question, article) &&
      named.every((condition) => condition.test(article.title + article.content)),
  )
}

const titleOf = ({ title, content }: Article) => title || textFromHtml(content).split('\n')[0].slice(0, 24)
const link = (article: Article) => `[《${escapeMarkdown(titleOf(article))}》](${areas[article.area].page(article)})`

const furtherReading = (found: Article[]) =>
  found.length &&
  `**还可以看看**\n\n${found
    .slice(0, MAX_FURTHER)
    .map((article) => `- ${link(article)}`)
    .join('\n')}`

/** Returns a guide or a quote from an article, or `undefined` if nothing fits. `area` limits it to one mini-app. */
export function lookUp(question: string, area?: string): string | undefined {
  const named = conditions.filter((condition) => condition.test(question))
  const guide = guidesFor(question).find(({ answer, isHealth }) =>
    !isHealth ? !area : named.every((condition) => condition.test(answer)),
  )
  if (guide) {
    const further = furtherReading(findArticles(guide.question, area))
    return [guide.isHealth && EMERGENCY_NOTE, guide.answer, further].filter(Boolean).join('\n\n')
  }

  const found = findArticles(question, area)
  // A request for a story needn't name one.
  const stories = question.includes('故事')
    ? articles.find({ area: 'kvr' }, { newest: true, limit: MAX_FURTHER + 1 })
    : []
  const [article, ...further] = found.length ? found : stories
  if (!article) return
  const author = people.get(article.personId)?.nickname ?? '有人'
  const position = positionOf(article)
  const { quoteIntro, isHealth, furtherHelp } = areas[article.area]
  const text = textFromHtml(article.content)
    .trim()
    .split('\n')
    .map((line) => `> ${escapeMarkdown(line)}`)
    .join('\n>\n')
  return [
    isHealth && EMERGENCY_NOTE,
    `${position ? `${position}**${escapeMarkdown(author)}**` : `**${escapeMarkdown(author)}**`}${quoteIntro}：`,
    `${text}\n>\n> ${link(article)}`,
    furtherReading(further),
    furtherHelp?.(question + article.title),
  ]
    .filter(Boolean)
    .join('\n\n')
}
