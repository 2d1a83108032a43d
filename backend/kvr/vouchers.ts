import { purse } from '../shared/money/purse'
import { area } from '../shared/request/area'
import { timeText } from '../shared/time/times'
import { VOUCHERS } from './till'

area('kvr').on('GET tgy/userMoneyLogJingBin', ({ me }) =>
  purse(VOUCHERS.from)
    .of(me.id)
    .map(({ text, cents, createdAt }) => ({
      text,
      date: timeText(createdAt).slice(0, 16),
      emoji: cents < 0 ? 2 : 1,
      price: Math.abs(cents) / 100,
    })),
)
