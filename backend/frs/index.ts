import type { Hono } from 'hono'
import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'
import { dictionaryLists } from './dictionaries'
import { education } from './education'
import { entryPopup } from './entry-popup'
import { businessRoles } from './roles'

/** The business root. Its paths come last: education, medicine and the other backends stand under the same address. */
export function frs(app: Hono) {
  const paths = area(app, 'frs', '/vaxi-api/')
  const { upload } = paths
  for (const subject of [education, businessRoles, dictionaryLists, entryPopup]) subject(paths)
  regionLists(paths, ['provinces/list', 'cities/list', 'areas/list'], 'Id')
  upload('file/imageUploadUrl')
  upload('file/lnqImageUpload', (url) => ({ id: url.slice(-36), originUrl: url, url, thumbUrl: url }))
}
