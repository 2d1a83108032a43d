import { area } from '../shared/request/area'

/** How often the feed shows ads, and whether WeChat is offered for top-ups and withdrawals. */
area('pmz').publicRoute('POST pmzGlobalSetting/selectById', () => ({
  toufangcishu: 10,
  advertisingRefshTime: 90,
  tixianyincang: 0,
}))
