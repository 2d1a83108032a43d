import type { Hono } from 'hono'
import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'
import { table, type Row } from '../shared/store'
import { dictionaryLists } from './dictionaries'
import { education } from './education'
import { businessRoles } from './roles'

const popup = {
  id: '1',
  title: '欢迎来到Novaru',
  content: '一个账号，七个世界。\n我们更新了用户协议与隐私政策，点击“确认”表示您已知晓。',
  leftButtonText: '取消',
  rightButtonText: '确认',
}
interface Confirmation extends Row {
  personId: string
  popupId: string
}
const confirmations = table<Confirmation>('popup_confirmations', 'personId')

/** The business root. Its paths come last: education, medicine and the other backends stand under the same address. */
export function frs(app: Hono) {
  const paths = area(app, 'frs', '/vaxi-api/')
  const { on, upload } = paths
  for (const subject of [education, businessRoles, dictionaryLists]) subject(paths)
  regionLists(paths, ['provinces/list', 'cities/list', 'areas/list'], 'Id')
  upload('file/imageUploadUrl')
  upload('file/lnqImageUpload', (url) => ({ id: url.slice(-36), originUrl: url, url, thumbUrl: url }))
  on('api/firstEntryPopup/getCurrentPopup', ({ me }) => {
    const seen = confirmations.first({ personId: me.id, popupId: popup.id })
    return seen ? { hasPopup: false } : { hasPopup: true, ...popup }
  })
  on(
    'api/firstEntryPopup/confirm',
    ({ me, data }) => void confirmations.add({ personId: me.id, popupId: String(data.popupId) }),
  )
}
