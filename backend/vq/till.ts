import { area } from '../shared/area'
import { till } from '../shared/orders'

till(area('vq'), {
  root: 'enterOrder/',
  pay: 'payWaiterOrder',
  balance: { code: '1', purse: 'vq', password: true },
  transfers: ['4'],
})
