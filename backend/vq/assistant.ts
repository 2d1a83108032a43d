/*
 * Connects the assistant to its chat socket, speech input and suggested words, and sells further
 * questions. The socket and the routes share one quota, which payments add to.
 */
import { suggestions } from '../assistant'
import { isFree, respond } from '../assistant/respond'
import { transcribe } from '../assistant/speech'
import { aiSocket } from '../shared/talk/ai'
import { questionQuota } from '../shared/talk/ai-quota'
import { area, Reply } from '../shared/request/area'
import { placeOrder, requireShownPrice, sell } from '../shared/money/orders'
import { yuan } from '../shared/money/ledger'
import { BALANCE, payByCode } from './checkout'

const { publicRoute, recording, route } = area('vq')

const quota = questionQuota('vq', 3, isFree)
/** Price of `QUESTIONS_PER_PAYMENT` questions, in cents. */
const PRICE = 100
const QUESTIONS_PER_PAYMENT = 10

// The questions are only added in `paid`, once the order has been paid.
sell('vq', 'questions', {
  subject: 'AI提问',
  price: () => PRICE,
  methods: [BALANCE],
  paid: ({ personId }) => quota.add(personId, QUESTIONS_PER_PAYMENT),
})

// With no questions left, the `||` moves on to a reply that names the price, '1.00'.
route(
  'POST member/searchAiNum',
  ({ me, data }) => quota.questionsLeft(me, data.content) || new Reply('免费次数已用完', yuan(PRICE), undefined, 500),
)
route('POST member/zhifuAiNum', ({ me, data }) => {
  // The order's price is compared with the one the app showed before anything is paid.
  payByCode(requireShownPrice(placeOrder('vq', 'questions', {}, me), data.money), data.payType, data, me)
  return new Reply('支付成功，可以继续提问了')
})
publicRoute('GET chat/word', suggestions)
recording('POST voiceToText', transcribe)
area('frs').recording('POST file/voiceToText', transcribe)
aiSocket('/vaxi-api/vqapp/gpt-websocket', (question) => respond(question, { role: 'writing', quota }))
