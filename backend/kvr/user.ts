/*
 * Answers with a person's stored `charset`, or the default `Chiness` without a login, and with two
 * fixed server values.
 */
import { area } from '../shared/request/area'
import { profiles } from '../shared/store/profiles'

const { open } = area('kvr')
const relatives = profiles<{ charset: 'Chiness' | 'Traditional' | 'English' }>('relatives', { charset: 'Chiness' })

open('GET user/queryUserCharset', ({ me }) => (me ? relatives.of(me.id) : { charset: 'Chiness' }))
open('GET serverinfo/searchOne', () => ({ yansekaiguan: 0, budingUpgrade: 1 }))
