import type { Id } from 'contract/values'

declare module '@/common/handover' {
  /** What shops leave for the altar that is shown next. */
  interface Handovers {
    /** Something was bought (`ranshao`: for the brazier): the altar reloads and asks for a eulogy. */
    diao: true | 1
    ranshao: true | 1
    /** Burn the picture in `ranshaotu` once the eulogy closes. */
    ranshaoDH: true | 1
    ranshaotu: string
    /** The order that the next eulogy belongs to. */
    order: Id
    /** 1: pour wine once the eulogy closes. */
    youjiu: 0 | 1
  }
}
