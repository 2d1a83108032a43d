import { area } from '../shared/request/area'

/** How the feed takes in advertisements, and whether WeChat is offered for money. */
area('pmz').open('POST pmzGlobalSetting/selectById', () => ({
  toufangcishu: 10,
  advertisingRefshTime: 90,
  tixianyincang: 0,
}))
