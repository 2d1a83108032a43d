import { area } from '../shared/request/area'
import { weixinYinCang } from '../shared/switches'

const { open } = area('vq')

open('GET yincang/queryYinCang', () => ({ aiyincang: 0, vip2: 1 }))
open('POST member/searchServerinfo', () => ({ weixinYinCang, weixintixianyincang: weixinYinCang }))
