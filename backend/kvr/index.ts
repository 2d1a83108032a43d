/*
 * Sets up the family-roots paths that need no tables of their own: region lists, the user's
 * charset, server settings and empty picture lists.
 */
import type { Hono } from 'hono'
import { area } from '../shared/area'
import { regionLists } from '../shared/region-lists'

/** The family-roots backend. */
export function kvr(app: Hono) {
  const paths = area(app, 'kvr', '/vaxi-api/qpapi/')
  const { open } = paths
  regionLists(paths, ['dailishang/province', 'dailishang/cities', 'dailishang/areas'], 'id')
  // `me` can be absent here, and then the fallback charset is sent.
  open('user/queryUserCharset', ({ me }) => ({ charset: me?.charset ?? 'Chiness' }))
  open('serverinfo/searchOne', () => ({ yansekaiguan: 0, budingUpgrade: 0 }))
  // Halls, offerings and rite days bring their pictures with them.
  for (const path of ['background/allImg', 'background/allImg2', 'background/allImg3', 'JieRi/queryJieRiImg'])
    open(path, () => [])
}
