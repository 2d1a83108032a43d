/*
 * Lists the payment ways and bank accounts for transfers, and submits pictures as proof that an
 * order was paid.
 */
import { payOwnOrder, TRANSFER } from '../shared/money/orders'
import { payeeAccounts, payeeCodes } from '../shared/money/payees'
import { area, type Reply } from '../shared/request/area'

const { route } = area('lnq')

/** `paymentWay` 1 returns payment apps, 2 QR codes. */
route('GET param/paywayList', ({ data }) =>
  payeeCodes.map(({ tupian }) => ({ paySwitch: 1, codeUrl: Number(data.paymentWay) === 2 ? tupian : null })),
)
// The ids are positions in the list, starting at "1", so they change if the accounts are
// reordered.
route('GET wallet/bankcardList', () =>
  payeeAccounts.map(({ name, kaihu, yinhangka }, index) => ({
    cardId: String(index + 1),
    bank: yinhangka,
    bankName: name,
    cardNo: kaihu,
  })),
)
// Anything but an array counts as no pictures.
route('POST order/transImgList', ({ me, data }) => {
  const pictures = Array.isArray(data.transImgs) ? data.transImgs : []
  return payOwnOrder('lnq', data.orderId, TRANSFER.from, { prove: pictures.join() }, me) as Reply
})
