import type { Id } from 'contract/values'

declare module '@/common/handover' {
  /** Data about a purchase, which the shop passes to the altar. */
  interface Handovers {
    /** Set after buying offerings. `ranshao` is only set if they are for the brazier. */
    diao: true | 1
    ranshao: true | 1
    /** Whether to burn the picture in `ranshaotu` after the eulogy. */
    ranshaoDH: true | 1
    ranshaotu: string
    /** The order that the next eulogy belongs to. */
    order: Id
    /** 1 if wine is poured after the eulogy. */
    youjiu: 0 | 1
  }
}
