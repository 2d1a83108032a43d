import { aiSocket } from '../shared/talk/ai'
import type { Person } from '../shared/request/people'
import { solve, type Solution } from './answers'
import { photoAt, solvePhoto } from './photos'
import { isOpen, knowledgePoints } from './think-tanks'
import { sections } from './words'

/** Escapes Markdown in quoted texts. */
const quoted = (text: string) => text.replace(/[\\`*_[\]<>#|~]/g, '\\$&')
const listed = (lines: string[]) => lines.map((line) => `- ${quoted(line)}`).join('\n')

/**
 * Returns all pairs of neighbouring characters, for comparing texts. Most pairs stay the same if text recognition
 * misreads a few characters.
 */
function pairs(text: string): Set<string> {
  const letters = [...text.normalize('NFKC').replace(/[^\p{L}\p{N}]/gu, '')]
  return new Set(letters.slice(1).map((letter, at) => letters[at] + letter))
}
/** Minimum share of the question that has to be in a lesson. */
const ENOUGH = 0.5
const WEIGHED = 10

/**
 * Finds the slide that has most in common with the question, and returns it with the next one. Only searches lessons
 * that the user can access.
 */
function lessonOn(text: string, me: Person): string | undefined {
  const asked = [...pairs(text)]
  const open = knowledgePoints.holdingMost(asked, WEIGHED).filter(({ thinkTankId }) => isOpen(me, thinkTankId))
  const pages = open.flatMap(({ title, slides }) =>
    slides.map((slide, at) => {
      const known = pairs([title, slide.title, ...slide.lines].join(''))
      const share = asked.filter((pair) => known.has(pair)).length / (asked.length || 1)
      return { title, slide, next: slides[at + 1], share }
    }),
  )
  const [best] = pages.sort((a, b) => b.share - a.share)
  if (!best || best.share < ENOUGH) return
  const { title, slide, next } = best
  const further = next ? `\n\n**接着想：${quoted(next.title)}**\n\n${listed(next.lines)}` : ''
  return `这是《${quoted(title)}》里的“${quoted(slide.title)}”。\n\n${listed(slide.lines)}${further}`
}

/** Finds a grammar topic by its exact name. */
function grammarOf(text: string): string | undefined {
  const asked = text.replace(
    /^(请问|请|讲讲|讲一下|解释一下|什么是|英语里?的?)+|(是什么|怎么用|的用法|的?语法|有哪些规则)?[\s?？。]*$/g,
    '',
  )
  const topic = sections
    .find()
    .flatMap(({ details }) => details)
    .find(({ name }) => name === asked)
  return topic && `**${topic.name}**\n\n${listed(topic.items ?? [])}`
}

function explained({ answer, analysis }: Solution): string {
  const lines = analysis.split('\n').map(quoted).join('\n\n')
  return `**${quoted(answer).replace(/\n/g, ' ')}**\n\n${lines}`
}
function explain(text: string, me: Person): string | undefined {
  const solution = solve(text)
  return solution ? explained(solution) : (grammarOf(text) ?? lessonOn(text, me))
}

const HELLO = /^(你好|您好|嗨|hello|hi|在吗)[呀啊！!。,， ]*$/i
const able =
  '我会讲课本里的知识点和语法，会算式子、解方程，也认识许多古诗和单词。比如问我“2x + 5 = 17”，或者“go 的过去式是什么”。'

aiSocket('/vaxi-api/dvq/gpt-websocket', async (question, me, _before, { file: picture }) => {
  if (!picture) {
    if (HELLO.test(question.trim())) return `${me.nickname}同学，你好！${able}`
    return explain(question, me) ?? `这个问题我还没有把握，不想随便回答你。${able}`
  }
  const { text, solution } = await solvePhoto(photoAt(picture), { me }).catch(() => ({ text: '', solution: undefined }))
  if (!text) return '这张图里没有认出文字。把画面停在有字的地方，再问我一次。'
  if (solution) return explained(solution)
  return (
    lessonOn(text, me) ??
    `我认出了这些文字，可是还不会讲解：\n\n${listed(text.split('\n'))}\n\n把不明白的地方打字告诉我吧。`
  )
})
