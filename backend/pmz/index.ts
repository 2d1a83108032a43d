/*
 * Mounts the `pmz` area on the app: its paths are created once and handed to each subject, then an
 * upload route and a dictionary lookup are added.
 */
import type { Hono } from 'hono'
import { area } from '../shared/area'
import { babyProfiles } from './babies'
import { earnings } from './earnings'

/** Dictionaries of the children's mini-app by name. */
const dictionaries: Record<string, { dictName: string; dictDescribe: string }[]> = {
  iospaystatus: [{ dictName: '1', dictDescribe: '苹果内购' }],
  switch: [
    { dictName: 'gift', dictDescribe: 'true' },
    { dictName: 'advertiser', dictDescribe: 'true' },
  ],
}

/** The children's backend. */
export function pmz(app: Hono) {
  const paths = area(app, 'pmz', '/vaxi-api/pmz/')
  const { open, upload } = paths
  for (const subject of [babyProfiles, earnings]) subject(paths)
  upload('file/upload', (url) => ({ url }))
  // `Object.hasOwn` keeps inherited names such as "constructor" from matching.
  open('app/getSelect', ({ data }) => (Object.hasOwn(dictionaries, data.dictName) ? dictionaries[data.dictName] : []))
}
