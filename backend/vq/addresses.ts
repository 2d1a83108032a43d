import type { AddressEntry } from 'records/vq/addresses'
import { addOnce } from '../shared/request/again'
import { area, mine, Refusal, Reply } from '../shared/request/area'
import { mobileNumber } from '../shared/person/codes'
import { namesOf } from '../shared/place/regions'
import { table, type Row } from '../shared/store'
import { typed } from '../shared/request/typed'

const { on } = area('vq')

interface Address extends Row, Omit<AddressEntry, 'id'> {
  personId: string
}
export const addresses = table<Address>('addresses', 'personId')

on('GET address/get', ({ me }): AddressEntry[] =>
  addresses.find({ personId: me.id }, { newest: true }).map(({ personId: _, createdAt: __, ...entry }) => entry),
)
on('address/save', ({ me, data }) => {
  const text = (field: string, most: number) => typed(data[field], most)
  const xianc = text('xianc', 6)
  const { province: sheng, city: shi, district: xian } = namesOf(xianc)
  if (!text('name', 10)) throw new Refusal('请输入联系人')
  if (!text('address', 200) || !sheng) throw new Refusal('请选择地址')
  const address = {
    sheng,
    shi,
    xian,
    xianc,
    shengc: xianc.slice(0, 2) + '0000',
    shic: xianc.slice(0, 4) + '00',
    title: text('title', 200) || text('address', 200),
    placeName: text('placeName', 200),
    name: text('name', 10),
    sex: text('sex', 2),
    phone: mobileNumber(data.phone),
    address: text('address', 200),
    addressInfo: text('addressInfo', 60),
    longitude: Number(data.longitude) || 0,
    latitude: Number(data.latitude) || 0,
  }
  if (data.id) addresses.change(mine(addresses, data.id, me).id, address)
  else addOnce(addresses, { ...address, personId: me.id })
  return new Reply('保存成功')
})
on('POST address/del', ({ me, data }) => {
  addresses.remove({ id: mine(addresses, data.id, me).id })
  return new Reply('删除成功')
})
