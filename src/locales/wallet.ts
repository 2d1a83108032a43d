/*
 * Words the wallet: balance, transactions, and the coupon record with its empty state.
 */
import type { Texts } from '.'

export default {
  emptyRecords: ['暂无代金券记录', '暫無代金券記錄', 'No Coupon Record'],
  recordsTitle: ['代金券记录', '代金券記錄', 'Coupon Record'],
  balance: ['余额', '餘額', 'Balance'],
  transactions: ['消费记录', '消費紀錄', 'Transaction History'],
} satisfies Texts
