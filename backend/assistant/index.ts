import { EMERGENCY_NUMBERS } from 'records/emergencies'
import type { Person } from '../shared/request/people'
import { topicOf } from '../shared/talk/ai'
import { UNANSWERED } from '../shared/talk/ai-quota'
import { asksForGreeting, writeGreeting } from './greetings'
import { answerFromGuides, guides } from './guides'

const GREETING = /^((您好|你好|嗨|哈喽|hi|hello|在吗|早上好|晚上好|下午好)[呀啊吗！!？?。,，~ ]*)+$/i
/** Matches texts that only thank, agree or say goodbye. */
const THANKS =
  /^(?=.*\p{L})((非常|太)?(感谢|多谢|谢|辛苦)([您你]们?的?(帮[助忙]|[回解]答|回复|建议)|[您你]们|医生|大夫|老师)?|好的?|嗯|行|ok|可以|我?(明白|知道)|收到|不用|再见|拜拜|[您你了啦啊哦呀吧]|[^\p{L}\p{N}])+$/iu

const ABILITIES =
  '我可以：\n\n- **回答生活里的问题**，例如“水龙头滴水怎么办”\n- **帮您写祝福**，例如“给妈妈的生日祝福”\n- **给您模板**：简历、自我介绍、招聘启事和广告\n- **带您找到功能**，例如“怎么预约师傅上门”'

/** Whether a text is a greeting or thanks. */
export const isSmallTalk = (text: string) => [GREETING, THANKS].some((pattern) => pattern.test(text.trim()))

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
