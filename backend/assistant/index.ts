import { EMERGENCY_NUMBERS } from 'records/emergencies'
import type { Person } from '../shared/request/people'
import { topicOf } from '../shared/talk/ai'
import { UNANSWERED } from '../shared/talk/ai-quota'
import {
  writeAdvert,
  asksForAdvert,
  asksForIntroduction,
  asksForRecruiting,
  asksForResume,
  writeIntroduction,
  writeJobAdvert,
  writeResume,
} from './drafts'
import { asksForGreeting, writeGreeting } from './greetings'
import { guides } from './guides'
import { lookUp } from './library'

/** Functions that write a text, by the kind of request. The first match is used, so their order matters. */
const writers: [asks: (question: string) => boolean, write: (question: string, turn: number) => string | undefined][] =
  [
    [asksForIntroduction, writeIntroduction],
    [asksForGreeting, writeGreeting],
    [asksForRecruiting, writeJobAdvert],
    [asksForResume, writeResume],
    [asksForAdvert, writeAdvert],
  ]
const WRITING_REQUEST = /写|拟|编|来[一几]?[个条段句份]|帮我|文案|祝福|贺词/
const GREETING = /^(您好|你好|嗨|哈喽|hi|hello|在吗|早上好|晚上好|下午好)[呀啊吗！!。,，~ ]*$/i
const THANKS = /^(谢谢|多谢|感谢|辛苦|好的|明白)/

const ABILITIES =
  '我可以：\n\n- **回答生活里的问题**，例如“水龙头滴水怎么办”\n- **帮您写几句话**：说说写给谁、为了什么，或者做什么工作、做了几年\n- **带您找到功能**，例如“怎么预约师傅上门”'

export function answerTo(question: string, me: Person, previousQuestions: string[], abilities = ABILITIES): string {
  const text = question.trim()
  const topic = topicOf(text, previousQuestions)
  const turn = topic === text ? 0 : previousQuestions.length - previousQuestions.lastIndexOf(topic ?? '')
  if (GREETING.test(text)) return `${me.nickname}，您好！${abilities}`
  if (THANKS.test(text) && text.length < 12) return '不客气！还有什么想问的，随时告诉我。'
  if (!topic) return abilities
  const writer = writers.find(([asks]) => asks(topic))
  const draft = WRITING_REQUEST.test(topic) ? writer?.[1](topic, turn) : undefined
  const unknown = `${UNANSWERED}${abilities}\n\n${EMERGENCY_NUMBERS}`
  return draft ?? lookUp(topic) ?? writer?.[1](topic, turn) ?? unknown
}

const SUGGESTION_COUNT = 4
const writingExamples = [
  '帮我写一段给妈妈的生日祝福',
  '我做了五年水电维修，简历怎么写？',
  '帮我写一条家政保洁的朋友圈广告',
  '写一份招聘厨师的启事',
]
let turn = 0
/** Returns questions to suggest to the user, which change with each call. */
export function suggestions(): string[] {
  const guideQuestions = Array.from(
    { length: SUGGESTION_COUNT - 1 },
    (_, index) => guides[(turn * (SUGGESTION_COUNT - 1) + index) % guides.length].question,
  )
  return [writingExamples[turn++ % writingExamples.length], ...guideQuestions]
}
