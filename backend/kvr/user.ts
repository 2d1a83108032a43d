import { area } from '../shared/area'

const { open } = area('kvr')

open('user/queryUserCharset', ({ me }) => ({ charset: me?.charset ?? 'Chiness' }))
open('serverinfo/searchOne', () => ({ yansekaiguan: 0, budingUpgrade: 0 }))
