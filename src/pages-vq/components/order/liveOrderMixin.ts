import type { WaiterOrder } from 'contract/vq/orders'
import { mayMove } from 'records/moves'
import { orderMoves, stateOf, type OrderParty, type OrderState, type ShownState } from 'records/vq/demand'
import { defineComponent, inject } from 'vue'
import { succeeded, toastError } from '@/common/responses'
import { unlessBusy } from '@/common/calls'
import type LoadedRecord from '@/components/list/loaded-record.vue'
import { confirm, toast } from '@/platform/dialogs'
import type { Page } from '@/platform/navigation'
import { announce } from '@/store/switches'
import type { Body } from '@/utils/client'

/** Data that each page with this mixin has to provide. */
export interface OrderPage {
  party: OrderParty
}

/** Loads an order and runs actions on it. The page needs a `loaded-record` with the ref `record`. */
export const liveOrderMixin = defineComponent({
  data: () => ({
    page: inject<Page>('page')!,
    loaded: undefined as { order: WaiterOrder } | undefined,
    busy: false,
  }),
  computed: {
    order(): WaiterOrder {
      return this.loaded!.order
    },
    state(): ShownState {
      return stateOf(this.order)
    },
  },
  methods: {
    readOrder() {
      return (this.$refs.record as InstanceType<typeof LoadedRecord> | null)?.refresh()
    },
    canMoveTo(state: OrderState) {
      return mayMove(orderMoves, this.state, state, (this as unknown as OrderPage).party)
    },
    /** Runs an action, shows the result and reloads the order. Returns true if the action has succeeded. */
    runAction(request: () => Promise<Pick<Body, 'code' | 'msg'>>, successText = ''): Promise<true | undefined> {
      return unlessBusy(this, async () => {
        const response = await request().catch((refusal) => refusal)
        void this.readOrder()
        if (!succeeded(response)) return toastError(response)
        toast(successText || response.msg)
        return true
      })
    },
    /** Ends an order that was paid in cash. Asks first, unless the customer has chosen to pay in cash. */
    async collectCash() {
      const { woId: worderid, woRealmoney } = this.order
      const amount = woRealmoney ? `${woRealmoney}元` : ''
      const text = `客户已线下支付${amount}吗？确认后订单结束，客户不能再线上支付。`
      if (this.state !== 'cash' && !(await confirm({ text }))) return
      const data = { worderid, offlinePayment: 2 } as const
      if (await this.runAction(() => this.$requset({ url: 'member/offlinePaymentApplication', data })))
        void announce(6, 4, { orderId: worderid })
    },
  },
})
