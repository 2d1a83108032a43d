import { articles, type Article } from '../shared/text/articles'
import { people, userIdIn } from '../shared/request/people'
import { guides, type Guide } from './guides'

/** By mini-app: the page of an article, how to quote its author, and further help. */
const areas: Record<string, { page(article: Article): string; said: string; further?(question: string): string }> = {
  vq: {
    page: ({ id }) => `/pages-vq/article/index?id=${id}&type=1`,
    said: '分享过自己的办法',
    further: (question) =>
      /修|漏|滴|堵|装|洗|跳闸|空调|热水器|搬家/.test(question)
        ? '自己不方便动手？可以[预约师傅上门](/pages/tabbar/enterprise)。'
        : '',
  },
  pmz: {
    page: ({ id, personId }) =>
      `/pages-pmz/tabbar/babyaskme/babyaskmeinfo?id=${id}&authorId=${userIdIn('pmz', personId)}`,
    said: '这样回答过',
  },
  frs: { page: ({ id }) => `/pages-frs/home/zixunDetail?id=${id}`, said: '写过' },
  kvr: {
    page: ({ id, category }) => `/pages-kvr/zor/laohuangli/xinwen?id=${id}&style=0&titletypes=${category}`,
    said: '讲过这个故事',
  },
  zvra: {
    page: ({ id }) => `/pages-qf/home/articleDetails?id=${id}`,
    said: '写过',
    further: () =>
      '以上内容不能代替诊断。不舒服持续或加重时，请[在线问医生](/pages-qf/tabbar/index)；情况紧急请立即拨打 **120**。',
  },
}

/** Words that say nothing about the topic. */
const EMPTY =
  /请问|帮我|告诉我|我想知道|怎么办|怎么样|怎么|怎样|如何|准备|什么|为什么|哪些|哪个|可以|应该|需要|能不能|要不要|有没有|是不是|一下|一个|最近|我家|家里|我的|您好|你好|谢谢|推荐|介绍|注意|不爱|不想|不肯|总是|老是|一直|讲个|[的了吗呢吧啊呀我你您是在有和与就都也很]/g

/** Terms that articles use, by the common word in a question. */
const synonyms: Record<string, string> = {
  看书: '阅读',
  读书: '阅读',
  臭味: '异味',
  漏水: '滴水',
  停电: '跳闸',
  血压高: '量血压',
  肚子痛: '肚子疼',
  胃疼: '胃不好',
  胃痛: '胃不好',
  胸闷: '胸口疼',
  不肯睡: '才能睡',
  发火: '吼了孩子',
  哭闹: '大哭',
  摔: '跌倒',
  密码: '修改密码',
  上香: '祭拜',
  中秋: '嫦娥',
  七夕: '牛郎织女',
  春节: '年的传说',
}
const inOtherWords = (question: string) =>
  question +
  Object.entries(synonyms)
    .filter(([said]) => question.includes(said))
    .map(([, written]) => ' ' + written)
    .join('')

/** Chinese has no spaces, so compare pairs of characters. */
function pairs(text: string): Set<string> {
  const found = new Set<string>()
  for (const [part] of text.toLowerCase().matchAll(/[\p{L}\p{N}]+/gu)) {
    for (let at = 0; at < part.length - 1; at++) found.add(part.slice(at, at + 2))
  }
  return found
}
const plain = (html: string) => html.replace(/<\/(p|h\d|li|div)>|<br *\/?>/g, '\n').replace(/<[^<>]*>/g, '')
/** Escapes Markdown, so that quoted texts can't contain links or formatting. */
const quoted = (text: string) => text.replace(/[\\`*_[\]<>#|~:.@]/g, '\\$&')

/** Phrases in posts that ask for help. Such posts aren't quoted as advice. */
const PLEA =
  /求(?:教|推荐|指点|各位|大家|大神|前辈)|(?<!\p{Script=Han})求助|请教|请问|想听听|帮帮我|在线等|急死|有没有[^。！]*[？?]|(?:大家|各位|谁|哪位)[^。！，]*[？?]/u
const ADVICE = /[：:]|先|别|可以|建议|试试|记得|不要|不用|就好|就够/
function isPlea({ title, content }: Article): boolean {
  const text = plain(content)
    .replace(/“[^”]*”/g, '')
    .trim()
  const [first, ...rest] = title ? [title, text] : text.split('\n')
  const said = rest.join('\n')
  return PLEA.test(title ? said : text) || (/[？?]\s*$/.test(first) && !ADVICE.test(said))
}

interface Text {
  title: string
  content: string
  guide?: Guide
  article?: Article
}
/** Words about people and time are less important than the topic. */
const WEAK = new Set(['孩子', '小孩', '宝宝', '老人', '晚上', '早上', '今天', '每天', '第一', '一次'])
const WEAKNESS = 0.25
/** Weight of matches in the title. Those in the text count 1. */
const TITLE = 2.5
/** Minimum score of an article, relative to the total weight of the question's terms. */
const ENOUGH = 0.34
/** Minimum number of matches in the text if none is in the title. Otherwise the article only mentions the topic. */
const MENTIONS = 2
/** Ignore pairs with "不": "机不" is in both "手机不见" and "洗衣机不转". */
const tells = (pair: string) => !pair.includes('不')
/** Maximum number of articles to compare. */
const MAX_TEXTS = 200
/** Minimum score of further articles, relative to the best one. */
const CLOSE = 0.5

/** Returns the guides and articles that match a question, best first. `only` limits them to one mini-app. */
function search(question: string, only?: string): Text[] {
  const wanted = [...pairs(inOtherWords(question).replace(EMPTY, ' '))]
  // A request for a story needn't contain words from its title.
  const stories = wanted.includes('故事') ? articles.find({ area: 'kvr' }, { newest: true, limit: MAX_TEXTS }) : []
  const written = [...articles.bestMatches(wanted, MAX_TEXTS), ...stories]
  const texts: Text[] = [
    ...(only ? [] : guides).map((guide) => ({ title: guide.question + guide.words, content: guide.answer, guide })),
    ...[...new Map(written.map((article) => [article.id, article])).values()]
      .filter(({ area }) => (only ? area === only : areas[area]))
      // Leave out paid articles.
      .filter(({ details }) => !details.cents)
      .filter((article) => !isPlea(article))
      // Only quote health articles by doctors, nurses and folk doctors.
      .filter(({ area, details }) => area !== 'zvra' || details.position)
      .map((article) => ({
        title: article.title + (article.area === 'kvr' ? ' 故事' : ''),
        content: plain(article.content),
        article,
      })),
  ]
  const known = texts.map((text) => ({ text, title: pairs(text.title), content: pairs(text.content) }))
  const total = guides.length + articles.count()
  // Rare pairs have a higher weight.
  const weights = wanted.map((pair) => {
    const count = known.filter(({ title, content }) => title.has(pair) || content.has(pair)).length
    return Math.log(1 + total / (1 + count)) * (WEAK.has(pair) ? WEAKNESS : 1)
  })
  const all = weights.reduce((sum, weight) => sum + weight, 0)
  return known
    .filter(({ title, content }) => {
      const strong = wanted.filter((pair) => !WEAK.has(pair))
      const isMentioned = (pair: string) => title.has(pair) || content.has(pair)
      return strong.some((pair) => title.has(pair) && tells(pair)) || strong.filter(isMentioned).length >= MENTIONS
    })
    .map(({ text, title, content }) => ({
      text,
      score: wanted.reduce(
        (sum, pair, place) => sum + weights[place] * (title.has(pair) ? TITLE : content.has(pair) ? 1 : 0),
        0,
      ),
    }))
    .filter(({ score }) => all && score / all >= ENOUGH)
    .sort((a, b) => b.score - a.score)
    .filter(({ score }, _, [best]) => score > best.score * CLOSE)
    .map(({ text }) => text)
}

/** Posts without a title are named by their beginning. */
const nameOf = ({ title, content }: Article) => title || plain(content).split('\n')[0].slice(0, 24)
const link = (article: Article) => `[《${quoted(nameOf(article))}》](${areas[article.area].page(article)})`

/** Returns an answer with quotes and links, or `undefined` if nothing matches. */
export function lookUp(question: string, only?: string): string | undefined {
  const found = search(question, only)
  const [best] = found
  if (!best) return
  const more = found.flatMap(({ article }) => article ?? []).filter((article) => article !== best.article)
  const others = more.length
    ? `**还可以看看**\n\n${more
        .slice(0, 2)
        .map((article) => `- ${link(article)}`)
        .join('\n')}`
    : ''
  if (best.guide) return [best.guide.answer, others].filter(Boolean).join('\n\n')

  const article = best.article!
  const author = people.get(article.personId)?.nickname ?? '有人'
  const { position } = article.details
  const { said, further } = areas[article.area]
  const text = best.content
    .trim()
    .split('\n')
    .map((line) => `> ${quoted(line)}`)
    .join('\n>\n')
  return [
    `${position ? `${position}**${quoted(author)}**` : `**${quoted(author)}**`}${said}：`,
    `${text}\n>\n> ${link(article)}`,
    others,
    further?.(question + article.title),
  ]
    .filter(Boolean)
    .join('\n\n')
}
