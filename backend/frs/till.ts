/*
 * Sets up payment for the business mini-app: its coins, its order routes and the open pages that
 * list payees.
 */
import { area } from '../shared/request/area'
import { till } from '../shared/money/orders'
import { payeeAccounts, payeeCodes } from '../shared/money/payees'
import { purse } from '../shared/money/purse'

const paths = area('frs')

/** Coins of the business mini-app; one is worth a yuan. */
export const coins = purse('frs coins')

// The purse has the same name as `coins`, so both have to change together.
till(paths, {
  root: 'vaxienterorder/',
  balance: { code: '5', purse: 'frs coins', password: false },
  transfers: ['1', '4'],
})

paths.open('weixinzhifubao/page', async () => ({ list: await payeeCodes() }))
paths.open('shoukuan/page', () => ({ list: payeeAccounts }))
