import { beforeTimeout } from '../assistant/local-model'
import { aiSocket, type Question } from '../shared/talk/ai'
import type { Person } from '../shared/request/people'
import { solve, type Solution } from './answers'
import { explainByModel } from './model-answers'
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

/** Returns the slide that fits the question best, and the next one. */
function findLesson(text: string, me: Person): string | undefined {
  // Times and other numbers in lessons have nothing to do with a calculation such as "10÷0".
  if (!/\p{L}/u.test(text)) return
  // Lessons use this wording.
  const lessonText = text.replace('怎么算', '的计算')
  const questionPairs = [...characterPairs(lessonText)]
  const topicPairs = [...characterPairs(topicOf(text))]
  const lessons = knowledgePoints.bestMatches(lessonText, {}, ({ thinkTankId }) => isOpen(me, thinkTankId))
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
const HELLO = /^(你好|您好|嗨|hello|hi|在吗)[呀啊！!。,， ]*$/i
const ABILITIES =
  '我会讲课本里的知识点和语法，会算式子、解方程，也认识许多古诗和单词。比如问我“2x + 5 = 17”，或者“go 的过去式是什么”。'

function solveExercise(text: string): string | undefined {
  const solution = solve(text)
  return solution && formatSolution(solution)
}

const answer = async ({ me, text: question, turns, shown: { file: picture }, signal }: Question) => {
  if (HELLO.test(question.trim())) return `${me.nickname}同学，你好！${ABILITIES}`
  const explanation = findGrammar(question) ?? findLesson(question, me)
  if (explanation) return explanation
  const timeout = beforeTimeout(signal)
  if (!picture)
    return (await explainByModel(question, turns, timeout)) || `这个问题我还没有把握，不想随便回答你。${ABILITIES}`
  const photo = await solvePhoto(photoAt(picture), { me }).catch(() => undefined)
  if (!photo?.text) return '这张图里没有认出文字。把画面停在有字的地方，再问我一次。'
  const { text, solution } = photo
  if (solution) return formatSolution(solution)
  const lesson = findLesson(text, me) ?? (await explainByModel(photo.question, [], timeout))
  return (
    lesson || `我认出了这些文字，可是还不会讲解：\n\n${bulletList(text.split('\n'))}\n\n把不明白的地方打字告诉我吧。`
  )
}
aiSocket('/vaxi-api/dvq/gpt-websocket', answer, solveExercise)
