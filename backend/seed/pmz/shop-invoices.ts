/*
 * Adds one shop invoice for user 1, requested three days ago and issued an hour later.
 */
import { shopInvoices } from '../../pmz/shop-invoices'
import { seed } from '../../shared/store/seeds'
import { seededPerson } from '../people'

seed(() => {
  const createdAt = Date.now() - 3 * 24 * 3_600_000
  shopInvoices.add({
    personId: seededPerson(1).id,
    orderId: '20260401',
    type: 1,
    title: '苏州知远文化传播有限公司',
    consigneeNumber: '91320508MA1XK3Q27T',
    openingBank: '苏州银行平江支行',
    bankNumber: '6222020200112233445',
    address: '苏州市姑苏区平江路88号',
    phone: '051265001234',
    createdAt,
    issuedAt: createdAt + 3_600_000,
  })
})
