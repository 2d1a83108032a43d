import type { Person } from '../shared/request/people'
import {
  advert,
  asksForAdvert,
  asksForIntroduction,
  asksForRecruiting,
  asksForResume,
  introduction,
  recruiting,
  resume,
} from './drafts'
import { asksForGreeting, greeting } from './greetings'
import { guides } from './guides'
import { lookUp } from './library'

/**
 * Functions that write a text. The first match is used, because requests for a job advertisement also match
 * `asksForAdvert`. Some return `undefined` if the question lacks details.
 */
const writers: [asks: (question: string) => boolean, write: (question: string, turn: number) => string | undefined][] =
  [
    [asksForIntroduction, introduction],
    [asksForGreeting, greeting],
    [asksForRecruiting, recruiting],
    [asksForResume, resume],
    [asksForAdvert, advert],
  ]
const wantsWriting = /写|拟|编|来[一几]?[个条段句份]|帮我|文案|祝福|贺词/
const wantsAnother = /^(再|换|重新|另外|还有)/
const isHello = /^(您好|你好|嗨|哈喽|hi|hello|在吗|早上好|晚上好|下午好)[呀啊吗！!。,，~ ]*$/i
const isThanks = /^(谢谢|多谢|感谢|辛苦|好的|明白)/

const ABLE =
  '我可以：\n\n- **回答生活里的问题**，例如“水龙头滴水怎么办”\n- **帮您写几句话**：说说写给谁、为了什么，或者做什么工作、做了几年\n- **带您找到功能**，例如“怎么预约师傅上门”'

/**
 * Answers a question with built-in guides and articles from the mini-apps, or writes a text. `before` has the previous
 * questions, `able` describes what the assistant can do.
 */
export function answerTo(question: string, me: Person, before: string[], able = ABLE): string {
  const asked = question.trim()
  if (isHello.test(asked)) return `${me.nickname}，您好！${able}`
  if (isThanks.test(asked) && asked.length < 12) return '不客气！还有什么想问的，随时告诉我。'

  // "换一个" asks for another version of the last answer.
  const isMore = (text: string) => wantsAnother.test(text) && text.length < 10
  const own = isMore(asked) ? before.findLast((text) => !isMore(text)) : asked
  const turn = isMore(asked) ? before.length - before.lastIndexOf(own ?? '') : 0
  if (!own) return able
  const writer = writers.find(([asks]) => asks(own))
  const draft = wantsWriting.test(own) ? writer?.[1](own, turn) : undefined
  return draft ?? lookUp(own) ?? writer?.[1](own, turn) ?? `这个问题我还没有把握，不想随便回答您。${able}`
}

const SHOWN = 4
const writable = [
  '帮我写一段给妈妈的生日祝福',
  '我做了五年水电维修，简历怎么写？',
  '帮我写一条家政保洁的朋友圈广告',
  '写一份招聘厨师的启事',
]
let turn = 0
/**
 * Returns suggested first questions, different ones for each request. One asks for a text, the others for information.
 */
export function suggestions(): string[] {
  const asked = Array.from(
    { length: SHOWN - 1 },
    (_, index) => guides[(turn * (SHOWN - 1) + index) % guides.length].question,
  )
  return [writable[turn++ % writable.length], ...asked]
}
