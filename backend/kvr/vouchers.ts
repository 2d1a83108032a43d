/*
 * Lists a person's voucher entries with unsigned amounts: -250 cents become a `price` of 2.5 with
 * `emoji` 2, while other entries get 1.
 */
import { ledger } from '../shared/money/ledger'
import { area } from '../shared/request/area'
import { timeText } from '../shared/time/times'
import { VOUCHERS } from './checkout'

const vouchers = ledger(VOUCHERS.from)
export const hasHadVouchers = (personId: string) => vouchers.entriesOf(personId).length > 0

area('kvr').route('GET tgy/userMoneyLogJingBin', ({ me }) =>
  vouchers.entriesOf(me.id).map(({ text, cents, createdAt }) => ({
    text,
    date: timeText(createdAt).slice(0, 16),
    emoji: cents < 0 ? 2 : 1,
    price: Math.abs(cents) / 100,
  })),
)
