import type { Area } from 'records/mini-apps'
import { EMERGENCY_NUMBERS } from 'records/emergencies'
import { helpFor } from '../../help'
import { followsRecentHelp } from '../../help/follow-ups'
import type { Person } from '../request/people'
import { asSideEffect, table, type Row } from '../store'
import { dayText } from '../time/times'
import type { Answer } from './ai'

type Text = Exclude<Answer, string>['text']

interface Quota extends Row {
  personId: string
  area: Area
  day: string
  free: number
  paid: number
  /** The last question, if its answer hasn't arrived completely. Asking it again repeats the answer for free. */
  last: string
  lastAnswer?: string
}
const quotas = table<Quota>('ai_quotas', 'personId')

/** The beginning of the reply if the assistant knows no answer. Such questions are free. */
export const UNANSWERED = '这个问题我还没有把握，不想随便回答您。'

/**
 * Limits the questions that users can ask a mini-app's AI assistant. Some are free each day, others have to be paid.
 * Texts for which `isFree` returns true don't count.
 */
export function questionQuota(area: Area, freeADay: number, isFree: (text: string) => boolean = () => false) {
  function quotaOf(personId: string): Quota {
    const day = dayText(Date.now())
    asSideEffect(() => {
      const known = quotas.first({ personId, area })
      if (!known) quotas.add({ personId, area, day, free: freeADay, paid: 0, last: '' })
      else if (known.day !== day) quotas.change(known.id, { day, free: freeADay })
    })
    return quotas.first({ personId, area })!
  }
  return {
    left({ id }: Person): number {
      const { free, paid } = quotaOf(id)
      return free + paid
    },
    /**
     * The number of questions left, or 1 if the user can only repeat the last question, as its answer didn't arrive, or
     * if this one is free, such as a call for help.
     */
    questionsLeft(me: Person, question: unknown): number {
      const text = String(question ?? '')
      const isAllowed = quotaOf(me.id).last || isFree(text) || helpFor(text) || followsRecentHelp(me.id, text)
      return this.left(me) || Number(Boolean(isAllowed))
    },
    /** Answers a question. `isPaid` tells `answerTo` whether the question uses up the quota. */
    async answer(
      me: Person,
      question: string,
      answerTo: (isPaid: boolean) => Text | Promise<Text>,
    ): Promise<Exclude<Answer, string>> {
      if (isFree(question)) return { text: await answerTo(false) }
      const { id, free, paid, last, lastAnswer } = quotaOf(me.id)
      const isNew = question !== last
      if (isNew && !free && !paid) {
        // After another question, the last one can't be repeated for free.
        quotas.change(id, { last: '' })
        return { text: `免费次数已用完，充值后可以继续提问。\n\n${EMERGENCY_NUMBERS}` }
      }
      // Charge before the answer arrives, or several questions at once could use the same one.
      const kind = free ? 'free' : 'paid'
      const charge = (count: number, change: Partial<Quota>) =>
        quotas.change(id, { [kind]: quotaOf(me.id)[kind] - count, ...change })
      if (isNew) charge(1, { last: question, lastAnswer: undefined })
      // "换一个" has another answer in each conversation.
      const text = (!isNew && lastAnswer) || (await answerTo(isNew))
      if (typeof text === 'string') {
        if (text.startsWith(UNANSWERED)) {
          if (isNew) charge(-1, quotaOf(me.id).last === question ? { last: '' } : {})
          return { text }
        }
        quotas.change(id, { lastAnswer: text }, { last: question })
      }
      return { text, arrived: () => void quotas.change(id, { last: '' }, { last: question }) }
    },
    add(personId: string, questions: number) {
      const { id, paid } = quotaOf(personId)
      quotas.change(id, { paid: paid + questions })
    },
  }
}
