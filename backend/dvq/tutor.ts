import { aiSocket } from '../shared/talk/ai'
import type { Person } from '../shared/request/people'
import { solve, type Solution } from './answers'
import { photoAt, solvePhoto } from './photos'
import { isOpen, knowledgePoints } from './think-tanks'
import { sections } from './words'

const escapeMarkdown = (text: string) => text.replace(/[\\`*_[\]<>#|~]/g, '\\$&')
const bulletList = (lines: string[]) => lines.map((line) => `- ${escapeMarkdown(line)}`).join('\n')

/** Returns pairs of neighbouring characters, to compare texts in spite of a few misread characters. */
function characterPairs(text: string): Set<string> {
  const letters = [...text.normalize('NFKC').replace(/[^\p{L}\p{N}]/gu, '')]
  return new Set(letters.slice(1).map((letter, index) => letters[index] + letter))
}
/** Minimum share of the question's character pairs that a slide contains. */
const MIN_SHARE = 0.5
/** Removes the question words: "什么是分数？" becomes "分数". */
const topicOf = (question: string) =>
  question.replace(
    /^(请问|请|讲讲|讲一下|解释一下|什么是|英语里?的?)+|(是什么|怎么用|怎么算|的用法|的?语法|有哪些规则)?[\s?？。]*$/g,
    '',
  )
const MAX_LESSONS = 10

/** Returns the slide that fits the question best, and the next one. */
function findLesson(text: string, me: Person): string | undefined {
  // Times and other numbers in lessons have nothing to do with a calculation such as "10÷0".
  if (!/\p{L}/u.test(text)) return
  // Lessons use this wording.
  const questionPairs = [...characterPairs(text.replace('怎么算', '的计算'))]
  const topicPairs = [...characterPairs(topicOf(text))]
  const lessons = knowledgePoints
    .bestMatches(questionPairs, MAX_LESSONS)
    .filter(({ thinkTankId }) => isOpen(me, thinkTankId))
  const slidesByShare = lessons.flatMap(({ title, slides }) =>
    slides.map((slide, index) => {
      const slidePairs = characterPairs([title, slide.title, ...slide.lines].join(''))
      const shareOf = (pairs: string[]) => pairs.filter((pair) => slidePairs.has(pair)).length / (pairs.length || 1)
      // Slides such as "什么是比喻" share words with all questions that begin with "什么是", so the topic has to match, too.
      const share = Math.min(shareOf(questionPairs), shareOf(topicPairs))
      return { title, slide, next: slides[index + 1], share }
    }),
  )
  const [best] = slidesByShare.sort((a, b) => b.share - a.share)
  if (!best || best.share < MIN_SHARE) return
  const { title, slide, next } = best
  const nextSlide = next ? `\n\n**接着想：${escapeMarkdown(next.title)}**\n\n${bulletList(next.lines)}` : ''
  return `这是《${escapeMarkdown(title)}》里的“${escapeMarkdown(slide.title)}”。\n\n${bulletList(slide.lines)}${nextSlide}`
}

function findGrammar(text: string): string | undefined {
  const name = topicOf(text)
  const topic = sections
    .find()
    .flatMap(({ details }) => details)
    .find((detail) => detail.name === name || detail.name.split('和').includes(name))
  return topic && `**${topic.name}**\n\n${bulletList(topic.items ?? [])}`
}

function formatSolution({ answer, analysis }: Solution): string {
  const lines = analysis.split('\n').map(escapeMarkdown).join('\n\n')
  return `**${escapeMarkdown(answer).replace(/\n/g, ' ')}**\n\n${lines}`
}
function explain(text: string, me: Person): string | undefined {
  const solution = solve(text)
  return solution ? formatSolution(solution) : (findGrammar(text) ?? findLesson(text, me))
}

/** Descriptions of violence or abuse against the child who is asking. */
const signsOfViolence =
  /(打|揍|掐|踢|踹|摸|亲|欺负|霸凌|威胁|勒索|跟踪|骚扰)[了过着]?我(?!的?(电话|手机))|我.{0,3}被.{0,8}(打(?!断|败|动|扰|湿)|揍|摸|欺负|霸凌|威胁|勒索|跟踪|骚扰)|脱我|[让叫要]我.{0,4}脱[掉光衣裤]|(网上|网友|陌生|不认识).{0,12}[让叫要约]我/
/** Exercises can contain the same words: "把“妈妈亲了我一下”改成被字句". */
const exerciseWords = /字句|造句|句子|仿写|[扩缩]句|[近反]义词|意思|英[语文]|翻译|修辞/
const tellsOfViolence = (text: string) => signsOfViolence.test(text) && !exerciseWords.test(text)
const VIOLENCE_HELP =
  '谢谢你告诉我。**这不是你的错。**\n\n- 现在就有危险：离开那里，拨打 **110**\n- 想找人说说：拨打 **12355**，全国青少年服务热线\n- 再告诉一个你信任的大人，比如家人或者老师。一个人不帮你，就告诉下一个\n\n不要答应替别人保守这样的秘密，也不要再发照片、单独去见他。'

const HELLO = /^(你好|您好|嗨|hello|hi|在吗)[呀啊！!。,， ]*$/i
const ABILITIES =
  '我会讲课本里的知识点和语法，会算式子、解方程，也认识许多古诗和单词。比如问我“2x + 5 = 17”，或者“go 的过去式是什么”。'

aiSocket('/vaxi-api/dvq/gpt-websocket', async (question, me, _before, { file: picture }) => {
  if (!picture) {
    if (HELLO.test(question.trim())) return `${me.nickname}同学，你好！${ABILITIES}`
    const unknown = `这个问题我还没有把握，不想随便回答你。${ABILITIES}`
    // Look for an answer first, as exercises tell of violence, too.
    return explain(question, me) ?? (tellsOfViolence(question) ? VIOLENCE_HELP : unknown)
  }
  const { text, solution } = await solvePhoto(photoAt(picture), { me }).catch(() => ({ text: '', solution: undefined }))
  if (!text) return '这张图里没有认出文字。把画面停在有字的地方，再问我一次。'
  if (solution) return formatSolution(solution)
  return (
    findLesson(text, me) ??
    `我认出了这些文字，可是还不会讲解：\n\n${bulletList(text.split('\n'))}\n\n把不明白的地方打字告诉我吧。`
  )
})
