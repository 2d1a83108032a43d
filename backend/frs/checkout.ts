/*
 * Connects the business area to the shared checkout and provides its coin ledger and lists of
 * payees.
 */
import { area } from '../shared/request/area'
import { serveCheckout, TRANSFER, type PaymentMethod } from '../shared/money/orders'
import { payeeAccounts, payeeCodes } from '../shared/money/payees'
import { ledger } from '../shared/money/ledger'

const paths = area('frs')

/** Coins of the business mini-app. Each is worth one yuan. */
export const COINS: PaymentMethod = { from: 'frs coins' }
export const coins = ledger(COINS.from)

// The codes are the numbers for payment methods. Both 1 and 4 stand for a transfer.
serveCheckout(paths, {
  root: 'vaxienterorder/',
  codes: { 1: TRANSFER.from, 4: TRANSFER.from, 5: COINS.from },
})

paths.publicRoute('GET weixinzhifubao/page', () => ({ list: payeeCodes }))
paths.publicRoute('GET shoukuan/page', () => ({ list: payeeAccounts }))
