import type { WaiterOrder } from 'contract/vq/orders'
import { mayMove } from 'records/moves'
import { orderMoves, stateOf, type OrderParty, type OrderState, type ShownState } from 'records/vq/demand'
import { defineComponent, inject } from 'vue'
import { reasonOf, succeeded, tellFailure } from '@/common/answers'
import { latest, once, poll } from '@/common/calls'
import { toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** What a page that shows an order gives; the type check misses it where the page names the mixin. */
export interface OrderPage {
  /** As whom the user looks at it. */
  party: OrderParty
  /** The order, and what else the page shows of it. Throws the backend's refusal. */
  loadOrder(id: string): Promise<{ order?: WaiterOrder }>
}

/** The order that the page's query names, as it stands at this second, and what the user may do with it. */
export const liveOrderMixin = defineComponent({
  data: () => ({
    page: inject<Page>('page')!,
    order: undefined as WaiterOrder | undefined,
    /** Why the user can't see it, or no longer. */
    gone: '',
    /** Nobody has answered yet. */
    failed: false,
    busy: false,
  }),
  computed: {
    state(): ShownState {
      return stateOf(this.order!)
    },
  },
  created() {
    poll(1000, this.readOrder)
  },
  methods: {
    retry() {
      this.failed = false
      return this.readOrder()
    },
    /** On a dead line the order stays as it was seen last. */
    async readOrder() {
      const asked = (this as unknown as OrderPage).loadOrder(this.page.query.id)
      try {
        const shown = await latest(this, asked)
        if (!shown) return
        // eslint-disable-next-line no-restricted-syntax -- what else is shown of it, each page knows for itself
        if (shown.order) Object.assign(this, shown)
        this.gone = this.order ? '' : '没有找到该订单'
      } catch (refusal) {
        this.gone = reasonOf(refusal) || this.gone
        this.failed = true
      }
    },
    may(state: OrderState) {
      return mayMove(orderMoves, this.state, state, (this as unknown as OrderPage).party)
    },
    /** Does a step, says what came of it and shows the order as it stands then. Nothing when it was refused. */
    act(step: () => Promise<Pick<Body, 'code' | 'msg'>>, done = ''): Promise<true | undefined> {
      return once(this, async () => {
        const answer = await step().catch((refusal) => refusal)
        void this.readOrder()
        if (!succeeded(answer)) return tellFailure(answer)
        toast(done || answer.msg)
        return true
      })
    },
  },
})
