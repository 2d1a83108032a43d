import type { Hono } from 'hono'
import { area } from '../shared/area'

/** Dictionaries of the children's mini-app by name. */
const dictionaries: Record<string, { dictName: string; dictDescribe: string }[]> = {
  iospaystatus: [{ dictName: '1', dictDescribe: '苹果内购' }],
}

/** The children's backend. */
export function pmz(app: Hono) {
  const { open, upload } = area(app, 'pmz', '/vaxi-api/pmz/')
  upload('file/upload', (url) => ({ url }))
  open('app/getSelect', ({ data }) => (Object.hasOwn(dictionaries, data.dictName) ? dictionaries[data.dictName] : []))
}
