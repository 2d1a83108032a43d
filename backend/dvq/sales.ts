import { area, Refusal, type Data } from '../shared/request/area'
import { marks } from '../shared/store/marks'
import { notify } from '../shared/talk/notices'
import { alreadyPaid, PLATFORM, sell, serveCheckout } from '../shared/money/orders'
import type { Person } from '../shared/request/people'
import { centsOf } from '../shared/money/ledger'
import { earnings } from './wallet'

serveCheckout(area('dvq'), { root: 'EnterOrder/' })

interface Work {
  id: string
  personId: string
  title: string
  cents: number
}

export const buyers = marks('education work')
export const hasBought = (personId: string, id: string) => buyers.has(personId, id)
export const isSold = (id: string) => buyers.count(id) > 0

export const isOpenTo = ({ id, personId, cents }: Work, me?: Person) =>
  !cents || (Boolean(me) && (personId === me!.id || hasBought(me!.id, id)))

/** Returns the price in cents. A missing price and 0 mean free. Throws a refusal for invalid prices. */
export const priceOf = (price: unknown) => (Number(price ?? 0) === 0 ? 0 : centsOf(price))

/** Sells works of one type, such as courses. `findWork` returns `undefined` if the ordered work isn't on sale. */
export function sellWorks(type: string, subject: '课程' | '付费阅读', findWork: (params: Data) => Work | undefined) {
  sell('dvq', type, {
    subject,
    price(params, me) {
      const work = findWork(params)
      if (!work) throw new Refusal('该内容已下架')
      if (hasBought(me.id, work.id)) throw alreadyPaid('该内容已支付')
      if (isOpenTo(work, me)) throw new Refusal('该内容无需购买')
      return work.cents
    },
    methods: [PLATFORM],
    paid({ personId, params, cents }) {
      const { id, personId: teacherId, title } = findWork(params)!
      buyers.set(personId, id, true)
      earnings.add(teacherId, cents, `${subject}收入`)
      notify(teacherId, 'dvq', `${subject}收入`, `有同学购买了《${title}》。`)
    },
  })
}
