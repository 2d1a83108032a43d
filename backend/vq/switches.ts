/*
 * Serves display switches through public routes; both fields of the second follow one shared
 * value.
 */
import { area } from '../shared/request/area'
import { weixinYinCang } from '../shared/switches'

const { publicRoute } = area('vq')

publicRoute('GET yincang/queryYinCang', () => ({ aiyincang: 0, vip2: 1 }))
publicRoute('POST member/searchServerinfo', () => ({ weixinYinCang, weixintixianyincang: weixinYinCang }))
