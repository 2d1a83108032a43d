import { expect, test } from 'vitest'
import { addFlat, splitFlat, withDoor } from './flat-numbers'

test.each([
  ['和平路57号金色家园3栋2单元501室', '和平路57号金色家园', '3栋2单元501室'],
  ['幸福小区3-2-501', '幸福小区', '3-2-501'],
  ['中山路12号院2号楼302（北门进）', '中山路12号院（北门进）', '2号楼302'],
  ['天山路600弄3号202室', '天山路600弄3号', '202室'],
  ['光明路二号楼三单元四零二', '光明路', '二号楼三单元四零二'],
  ['３单元２０１ 幸福小区', '幸福小区', '３单元２０１'],
  ['3栋幸福公寓201室', '幸福公寓', '3栋 201室'],
  ['金色家园3栋（201）', '金色家园', '3栋（201）'],
  ['阳光花园502', '阳光花园', '502'],
  ['阳光花园3幢，门禁密码5023', '阳光花园，', '3幢 门禁密码5023'],
  ['阳光花园第3栋第2单元第501室', '阳光花园', '第3栋第2单元第501室'],
  ['和平路57-3-201', '和平路', '57-3-201'],
  ['天山路600弄12-502', '天山路600弄', '12-502'],
  ...[
    '金鸡湖大道88号',
    '和平路57-1号',
    '长安街1001',
    '老街107-2',
    '江阴市三房巷村8号',
    '文峰镇五楼村3社12号',
    '318国道旁200米',
  ].map((address) => [address, address, '']),
])('%s is at %s, flat number "%s"', (text, address, flat) => {
  expect(splitFlat(text)).toEqual({ address, flat })
})

test('a flat number is added to what the user has entered, and replaces that of the previous place', () => {
  expect(addFlat('门口有狗', '3单元201')).toBe('3单元201 门口有狗')
  expect(addFlat('3单元201 门口有狗', '3单元202', '3单元201')).toBe('3单元202 门口有狗')
  expect(addFlat('3单元201室', '3单元201')).toBe('3单元201室')
  expect(addFlat('3单元201室 门口有狗', '', '3单元201')).toBe('门口有狗')
  expect(addFlat('3栋北门进，201室', '5幢101', '3栋 201室')).toBe('5幢101 北门进，')
})

test('the code of a door is no flat number', () => {
  for (const code of ['门禁密码5023', '门禁密码502']) {
    expect(addFlat(code, '502')).toBe(`502 ${code}`)
    expect(addFlat(`502 ${code}`, '', '502')).toBe(code)
  }
})

test('a street number and a flat number stay separate', () => {
  expect(withDoor('和平路57', '302')).toBe('和平路57，302')
  expect(withDoor('和平路57号', '302')).toBe('和平路57号302')
})
