import { isFree, respond } from '../assistant/respond'
import { aiSocket } from '../shared/talk/ai'
import { questionQuota } from '../shared/talk/ai-quota'
import { area, Reply } from '../shared/request/area'
import { userIdIn } from '../shared/request/people'
import { yuan } from '../shared/money/ledger'
import { advise, healthQuestions } from '../zvra/advice'
import { readLabReport } from '../zvra/lab-reports'

const { publicRoute, route } = area('frs')

const quota = questionQuota('frs', 3, isFree)
/** Price of a package of questions, in cents. */
export const QUESTIONS_PRICE = 100
const QUESTIONS_PER_PACKAGE = 10
export const addQuestions = (personId: string) => quota.add(personId, QUESTIONS_PER_PACKAGE)

const ABILITIES =
  '我可以陪您理清创业路上的事，例如：\n\n- **怎么开始**：“注册公司要准备什么”\n- **怎么找人和钱**：“合伙人股份怎么分”\n- **怎么写**：招聘启事和广告的模板'
const SUGGESTION_COUNT = 4
/** Each question is answered by a guide. */
const questions = [
  '商业计划书怎么写，投资人才愿意看？',
  '合伙人股份怎么分才公平？',
  '注册公司之前要准备什么？',
  '社区小店选址要看什么？',
  '现金流紧张，先省哪几笔钱？',
  '招聘启事怎么写？',
  '第一批顾客从哪里来？',
  '广告怎么写才吸引人？',
]
let turn = 0

route('POST api/vaxi/user/searchGetId', ({ me }) => ({ id: userIdIn('frs', me.id) }))
route(
  'POST api/vaxi/user/searchAiNum',
  ({ me, data }) =>
    quota.questionsLeft(me, data.content) || new Reply('免费次数已用完', yuan(QUESTIONS_PRICE), undefined, 500),
)
/** Suggested questions for the assistant, or for the AI doctor if `type` is 2. */
publicRoute('GET chat/word', ({ data }) =>
  Number(data.type) === 2
    ? healthQuestions()
    : Array.from({ length: SUGGESTION_COUNT }, () => questions[turn++ % questions.length]),
)
/** Websocket of the business assistant, and of the AI doctor if the frame has a `flage`. */
aiSocket('/vaxi-api/gpt-websocket', async (question) => {
  const { text, me, shown } = question
  if (shown.flage) return advise(text, { ...shown, report: await readLabReport(shown.img, me) })
  return respond(question, { role: 'business', abilities: ABILITIES, quota })
})
