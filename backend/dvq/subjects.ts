/*
 * Defines the school subjects as a dictionary, in this order.
 */
import { dictionary } from '../shared/text/dictionaries'

export const subjects = dictionary('10010001', [
  '语文',
  '数学',
  '英语',
  '物理',
  '化学',
  '生物',
  '历史',
  '地理',
  '信息科技',
])
