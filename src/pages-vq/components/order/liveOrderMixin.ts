import type { WaiterOrder } from 'contract/vq/orders'
import { mayMove } from 'records/moves'
import { orderMoves, stateOf, type OrderParty, type OrderState, type ShownState } from 'records/vq/demand'
import { defineComponent, inject } from 'vue'
import { succeeded, tellFailure } from '@/common/answers'
import { once } from '@/common/calls'
import type LoadedRecord from '@/components/list/loaded-record.vue'
import { toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import type { Body } from '@/utils/client'

/** What a page that shows an order gives; the type check misses it where the page names the mixin. */
export interface OrderPage {
  /** As whom the user looks at it. */
  party: OrderParty
}

/**
 * An order as it stands at this second, and what the user may do with it. The page's `loaded-record` has the ref `record`,
 * and gives it as `shown`, with what else the page tells of it.
 */
export const liveOrderMixin = defineComponent({
  data: () => ({
    page: inject<Page>('page')!,
    shown: undefined as { order: WaiterOrder } | undefined,
    busy: false,
  }),
  computed: {
    order(): WaiterOrder {
      return this.shown!.order
    },
    state(): ShownState {
      return stateOf(this.order)
    },
  },
  methods: {
    /** Nothing when the page was left meanwhile. */
    readOrder() {
      return (this.$refs.record as InstanceType<typeof LoadedRecord> | null)?.refresh()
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
