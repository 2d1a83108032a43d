/*
 * Shows a welcome popup to a person until they confirm it. Confirmations are stored for the pair
 * of person and popup id, so a popup with a new id would be shown again to those who confirmed
 * this one.
 */
import { validText } from '../shared/request/validation'
import { area } from '../shared/request/area'
import { table, type Row } from '../shared/store'

const { route } = area('frs')

const popup = {
  id: '1',
  title: '欢迎来到Novaru',
  content: '一个账号，七个世界。点一颗星球就能进去。',
  leftButtonText: '退出',
  rightButtonText: '确认',
}
interface Confirmation extends Row {
  personId: string
  popupId: string
}
const confirmations = table<Confirmation>('popup_confirmations', 'personId')

route('POST api/firstEntryPopup/getCurrentPopup', ({ me }) =>
  confirmations.first({ personId: me.id, popupId: popup.id }) ? { hasPopup: false } : { hasPopup: true, ...popup },
)
route('POST api/firstEntryPopup/confirm', ({ me, data }) => {
  const confirmation = { personId: me.id, popupId: validText(data.popupId, 40) }
  // Confirming the same popup again adds nothing.
  if (!confirmations.first(confirmation)) confirmations.add(confirmation)
})
