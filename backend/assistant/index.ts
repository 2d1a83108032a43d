import { EMERGENCY_NUMBERS } from 'records/emergencies'
import type { Person } from '../shared/request/people'
import { topicOf } from '../shared/talk/ai'
import { UNANSWERED } from '../shared/talk/ai-quota'
import { GREETING, THANKS } from '../shared/talk/small-talk'
import { asksForGreeting, writeGreeting } from './greetings'
import { answerFromGuides, guides } from './guides'

const ABILITIES =
  '我可以：\n\n- **回答生活里的问题**，例如“水龙头滴水怎么办”\n- **帮您写祝福**，例如“给妈妈的生日祝福”\n- **给您模板**：简历、自我介绍、招聘启事和广告\n- **带您找到功能**，例如“怎么预约师傅上门”'

/** Answers a question with a guide or a greeting. */
export function answerTo(question: string, me: Person, previousQuestions: string[], abilities = ABILITIES): string {
  const text = question.trim()
  const topic = topicOf(text, previousQuestions)
  const turn = topic === text ? 0 : previousQuestions.length - previousQuestions.lastIndexOf(topic ?? '')
  if (GREETING.test(text)) return `${me.nickname}，您好！${abilities}`
  if (THANKS.test(text)) return '不客气！还有什么想问的，随时告诉我。'
  if (!topic) return abilities
  if (asksForGreeting(topic)) return writeGreeting(topic, turn)
  return answerFromGuides(topic) ?? `${UNANSWERED}${abilities}\n\n${EMERGENCY_NUMBERS}`
}

const SUGGESTION_COUNT = 4
const writingExamples = ['帮我写一段给妈妈的生日祝福', '给老师写新年祝福']
let turn = 0
/** Returns questions to suggest to the user, which change with each call. */
export function suggestions(): string[] {
  const guideQuestions = Array.from(
    { length: SUGGESTION_COUNT - 1 },
    (_, index) => guides[(turn * (SUGGESTION_COUNT - 1) + index) % guides.length].question,
  )
  return [writingExamples[turn++ % writingExamples.length], ...guideQuestions]
}
