import type { WaiterOrder } from 'contract/vq/orders'

/** Returns the names of an order's categories, without those that are missing. */
export const serviceOf = ({ woOnename, woTowname }: WaiterOrder, separator = '') =>
  [woOnename, woTowname].filter(Boolean).join(separator)

/** Labels for orders by `woStatus`, for customers and providers. */
export const customerLabels: Record<number, string> = {
  1: '抢单中',
  2: '服务进行中',
  3: '待评价',
  4: '已完成',
  5: '待处理',
  6: '待支付',
  7: '已取消',
}
export const providerLabels: Record<number, string> = { ...customerLabels, 3: '已完成', 6: '待付尾款' }

/** Colour of an order's state: in progress, payment due, or neither. */
export type Tone = 'active' | 'due' | ''
const tones: Record<number, Tone> = { 2: 'active', 8: 'active', 6: 'due' }
export const toneOf = (woStatus: number): Tone => tones[woStatus] ?? ''
