/*
 * Checks how free-text Chinese addresses are matched to district codes, how a missing region is
 * put in front of an address, and whether the district centres agree with the area list. Codes are
 * turned into full region names, so that expectations stay readable.
 */
import { areaList } from '@vant/area-data'
import { withRegion } from 'records/addresses'
import { expect, test } from 'vitest'
import { findDistricts, regionNames } from './addresses'
import { centreOf, nearestDistrict } from './centres'

/**
 * The Set drops a repeated name, as when province and city are both 北京市. An undefined code passes
 * through, which lets a case expect no match.
 */
const nameOf = (code?: string) => code && [...new Set(regionNames(code))].join('')
const XUZHOU = '320300'

test.each([
  ['甘肃省定西市陇西县文峰镇安家门村3社', '甘肃省定西市陇西县'],
  ['江苏徐州铜山柳新镇孙庄村', '江苏省徐州市铜山区'],
  ['成都双流县东升镇', '四川省成都市双流区'],
  ['成都高新区天府大道中段530号', '四川省成都市高新区'],
  ['苏州工业园区星湖街328号', '江苏省苏州市苏州工业园区'],
  ['临夏州东乡县达板镇', '甘肃省临夏回族自治州东乡族自治县'],
  ['湖北省仙桃市沔阳大道', '湖北省仙桃市'],
  ['北京朝阳建国路93号', '北京市朝阳区'],
  ['重庆市云阳县双江街道', '重庆市云阳县'],
  ['长沙县星沙街道', '湖南省长沙市长沙县'],
  ['平和县小溪镇', '福建省漳州市平和县'],
  ['吉林市昌邑区重庆路', '吉林省吉林市昌邑区'],
  ['重庆沙坪坝', '重庆市沙坪坝区'],
  // Nothing in these says where they are.
  ['东方雅苑3栋', undefined],
  ['中山路12号', undefined],
  ['上海花园5栋', undefined],
])('the address %s lies in %s', (address, region) => {
  expect(nameOf(findDistricts(address)[0])).toBe(region)
})

test('an ambiguous address lies in several districts, and one without a region in the given city', () => {
  // toEqual also fixes the order of the districts, while arrayContaining below allows further
  // ones.
  expect(findDistricts('鼓楼区中山路').map(nameOf)).toEqual([
    '江苏省南京市鼓楼区',
    '江苏省徐州市鼓楼区',
    '福建省福州市鼓楼区',
    '河南省开封市鼓楼区',
  ])
  expect(findDistricts('长沙五一大道1号').map(nameOf)).toEqual(
    expect.arrayContaining(['湖南省长沙市芙蓉区', '湖南省长沙市长沙县']),
  )
  expect(findDistricts('和平路57号', XUZHOU)).toContain('320303')
  expect(nameOf(findDistricts('铜山柳新镇', XUZHOU)[0])).toBe('江苏省徐州市铜山区')
  // A city named in the address wins over the given one, so nothing in Xuzhou matches.
  expect(findDistricts('南京市中山路1号', XUZHOU)).toEqual([])
  // Here 南京 is part of a building's name, so the given city still applies.
  expect(findDistricts('南京人家3栋', XUZHOU)).toContain('320303')
})

test.each([
  ['和平路57号', '江苏省徐州市云龙区和平路57号'],
  ['徐州市和平路57号', '江苏省徐州市云龙区和平路57号'],
  ['江苏 徐州 云龙 和平路57号', '江苏省徐州市云龙区和平路57号'],
  ['徐州淮海新区和平路57号', '江苏省徐州市云龙区淮海新区和平路57号'],
  ['徐州市区和平路57号', '江苏省徐州市云龙区徐州市区和平路57号'],
  ['徐州饭店', '江苏省徐州市云龙区徐州饭店'],
  ['云龙万达广场', '江苏省徐州市云龙区云龙万达广场'],
])('%s gets its region in front', (address, complete) => {
  expect(withRegion(address, regionNames('320303'))).toBe(complete)
})

test('every district has a centre in its own city', () => {
  // The first four digits of a code stand for province and city, such as 3203 in 320303, so a
  // neighbouring district of the same city passes.
  for (const code of Object.keys(areaList.county_list))
    expect(nearestDistrict(centreOf(code)).slice(0, 4), nameOf(code)).toBe(code.slice(0, 4))
})
