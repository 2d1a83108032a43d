import { answerTo, suggestions } from '../assistant'
import { area, Reply } from '../shared/area'
import { aiSocket } from '../shared/ai'
import type { Person } from '../shared/people'
import { purse, yuan } from '../shared/purse'
import { demandPayPassword } from '../shared/secrets'
import { table, type Row } from '../shared/store'
import { dayText } from '../shared/times'

const { open, on } = area('vq')

const FREE_A_DAY = 3
/** In cents, for so many questions. */
const PRICE = 100
const PAID_FOR = 10

interface Quota extends Row {
  personId: string
  day: string
  /** Free questions left on that day. */
  free: number
  paid: number
  /** Asked again after a lost line, the same question costs nothing. */
  last: string
}
const quotas = table<Quota>('ai_quotas', 'personId')

function quotaOf({ id: personId }: Person): Quota {
  const day = dayText(Date.now())
  const quota = quotas.first({ personId }) ?? quotas.add({ personId, day, free: FREE_A_DAY, paid: 0, last: '' })
  return quota.day === day ? quota : quotas.change(quota.id, { day, free: FREE_A_DAY })!
}

/** False when neither a free nor a paid question is left. */
function use(me: Person, question: string): boolean {
  const { id, free, paid, last } = quotaOf(me)
  if (question === last) return true
  if (!free && !paid) return false
  quotas.change(id, { last: question, ...(free ? { free: free - 1 } : { paid: paid - 1 }) })
  return true
}

/** The writing assistant: some questions a day are free, more are paid from the balance. */
const balance = purse('vq')

on('member/searchAiNum', ({ me }) => {
  const { free, paid } = quotaOf(me)
  return free || paid ? free + paid : new Reply('免费次数已用完', yuan(PRICE), undefined, 500)
})
on('member/zhifuAiNum', ({ me, data }) => {
  demandPayPassword(me, data.paypassword)
  const { id, free, paid } = quotaOf(me)
  // Whoever has questions left comes again because the first answer was lost, and pays nothing twice.
  if (!free && !paid) {
    balance.take(me.id, PRICE, 'AI提问')
    quotas.change(id, { paid: PAID_FOR })
  }
  return new Reply('支付成功，可以继续提问了')
})
open('chat/word', suggestions)
// There is no ear behind this one: nothing is ever made out.
on('voiceToText', () => new Reply(''))
aiSocket('/vaxi-api/vqapp/gpt-websocket', (question, me, before) =>
  use(me, question) ? answerTo(question, me, before) : '免费次数已用完，充值后可以继续提问。',
)
