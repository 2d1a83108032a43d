import type { AltarState, RiteRecord } from 'contract/kvr/rites'
import type { ConsumableOrder, OrderReply } from 'contract/kvr/shop'
import { defineComponent } from 'vue'
import { dataOf, reasonOf, tellFailure } from '@/common/answers'
import { latest, once, poll } from '@/common/calls'
import { put, take } from '@/common/handover'
import { userId } from '@/common/session'
import { confirm } from '@/platform/dialogs'
import { currentPage, navigateTo } from '@/platform/navigation'
import type { Body } from '@/utils/client'
import type { Light } from '../shop/rite-purchase.vue'
import type altarEulogy from './altar-eulogy.vue'
import type altarTable from './altar-table.vue'

/** Relatives see soon what another one has lit. */
const SOON = 8000

/** What a page gives beside its altar. */
interface AltarPage {
  /** Which altar and hall an order names. */
  order: Pick<ConsumableOrder, 'jiSiTangId' | 'ciTangId' | 'type'>
  /** What shops are told besides. */
  shop: object
  readAltar(): Promise<Body<AltarState>>
  readRites(): Promise<Body<RiteRecord[] | null>>
  /** Missing where no incense is free. */
  freeIncenseHere?: { wasGiven(): Promise<Body<number>>; give(): Promise<Body> }
}

/**
 * An altar with its `altar-table` as `table` and its `altar-eulogy` as `eulogy`: what lies and burns there, what is
 * offered, and what follows an offering.
 */
export const altarMixin = defineComponent({
  data: () => ({
    busy: false,
    state: undefined as AltarState | undefined,
    failed: false as boolean | string,
    rites: [] as RiteRecord[],
    /** The user has offered free incense here today, and has so many left. */
    hasIncense: false,
    freeIncense: 0,
    kind: '' as Light | '',
    bought: '' as Light | '',
    /** Oil is still to be poured into the lamp. */
    pours: false,
  }),
  computed: {
    /** Something lies or burns here. */
    isHonoured(): boolean {
      if (!this.state) return false
      const { changMingDengEndTime, laZhuEndTime, jsItems, jsItemYJ, jsItemsRS, jsItemsX } = this.state
      const lists = [jsItems, jsItemYJ, jsItemsRS, jsItemsX]
      const isLit = [changMingDengEndTime, laZhuEndTime].some((lit) => Number(lit) === 1)
      return isLit || this.hasIncense || lists.some((list) => list?.length)
    },
  },
  created() {
    poll(SOON, this.refresh)
    const arrive = () => {
      void this.loadFreeIncense()
      const wasOffered = [take('diao'), take('ranshao')].some(Boolean)
      if (wasOffered) void this.askForEulogy()
    }
    const page = currentPage()
    page.onShow(arrive)
    if (page.shown) arrive()
  },
  methods: {
    given() {
      return this as unknown as AltarPage
    },
    /** What was read last stays where nothing newer comes. */
    async refresh() {
      this.failed = false
      try {
        this.state = (await latest(this, this.given().readAltar().then(dataOf))) ?? this.state
      } catch (failure) {
        if (!this.state) this.failed = reasonOf(failure) || true
      }
      if (!this.state) return
      const [rites, incense] = await Promise.all([
        this.given()
          .readRites()
          .catch(() => undefined),
        this.given()
          .freeIncenseHere?.wasGiven()
          .catch(() => undefined),
      ])
      this.rites = rites?.data ?? this.rites
      this.hasIncense = Number(incense?.data ?? this.hasIncense) > 0
    },

    async loadFreeIncense() {
      if (!this.given().freeIncenseHere) return
      const answer = this.$requsetKvr({ url: 'Songhua/gethuaUserId', data: { id: userId('kvr') } })
      this.freeIncense = Number((await answer.catch(() => undefined))?.data ?? this.freeIncense)
    },
    async offerIncense() {
      const question = {
        title: this.$t('ritual.incense.title'),
        text: this.$t('ritual.incense.confirm'),
        confirmText: this.$t('common.confirm'),
        cancelText: this.$t('common.cancel'),
      }
      if (this.hasIncense || !(await confirm(question))) return
      await once(this, async () => {
        try {
          dataOf(await this.given().freeIncenseHere!.give())
          this.freeIncense--
          await this.refresh()
        } catch (failure) {
          tellFailure(failure)
        }
      })
    },

    /** `types` 0 for the plates (`num` 1), 1 for the brazier (`num` 2). */
    openShop(types: 0 | 1, num: 1 | 2) {
      const { order, shop } = this.given()
      const query = { type: order.type, types, num, jstId: order.jiSiTangId, ...shop }
      return navigateTo('/pages-kvr/zor/jisi/shangpin', query, { animation: 'fade', duration: 0 })
    },
    async paid({ order }: OrderReply) {
      put('order', order)
      this.pours = this.bought === 'deng'
      await this.askForEulogy()
    },
    async askForEulogy() {
      await this.refresh()
      ;(this.$refs.eulogy as InstanceType<typeof altarEulogy> | undefined)?.begin()
    },
    /** Once the eulogy is closed: oil for the lamp, and what goes into the fire. */
    showWhatWasGiven() {
      const table = this.$refs.table as InstanceType<typeof altarTable>
      if (this.pours) table.pour()
      this.pours = false
      const burnt = take('ranshaotu')
      if (take('ranshaoDH') && burnt) table.burnOffering(burnt)
    },
  },
})
