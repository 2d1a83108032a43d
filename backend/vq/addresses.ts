/*
 * Stores the addresses that users save, and lets them list, save and delete them. Each row belongs
 * to one person, and `requireOwn` checks the caller before a row is changed or deleted.
 */
import type { Services, StoredFields } from 'contract'
import type { AddressEntry } from 'contract/vq/addresses'
import { area, Refusal, Reply, requireOwn } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { syncPhone } from '../shared/person/phone-numbers'
import { namesOf } from '../shared/place/regions'
import { table, type Row } from '../shared/store'
import { validTexts } from '../shared/request/validation'

const { route } = area('vq')

interface Address extends Row, AddressEntry {
  id: string
  personId: string
}
export const addresses = table<Address>('addresses', 'personId')
syncPhone(addresses, 'phone')

route('GET address/get', ({ me }): AddressEntry[] =>
  addresses.find({ personId: me.id }, { newest: true }).map(({ personId: _, createdAt: __, ...entry }) => entry),
)
route('POST address/save', ({ me, data }) => {
  const { xianc, ...texts } = validTexts(data, {
    xianc: 6,
    title: 200,
    placeName: 200,
    name: 10,
    sex: 2,
    address: 200,
    addressInfo: 60,
  })
  // The region names are derived from the district code, not taken from the request. A code
  // without a province name is refused below.
  const { province: sheng, city: shi, district: xian } = namesOf(xianc)
  if (!texts.name) throw new Refusal('请输入联系人')
  if (!texts.address || !sheng) throw new Refusal('请选择地址')
  // The wider codes come from the district code: '110105' gives '110000' for `shengc` and '110100'
  // for `shic`. Coordinates that aren't numbers become 0.
  const address = {
    ...texts,
    sheng,
    shi,
    xian,
    xianc,
    shengc: xianc.slice(0, 2) + '0000',
    shic: xianc.slice(0, 4) + '00',
    phone: validMobileNumber(data.phone),
    longitude: Number(data.longitude) || 0,
    latitude: Number(data.latitude) || 0,
  } satisfies StoredFields<Services['POST address/save']>
  // `personId` is only set when adding, so a change can't move an address to another person.
  if (data.id) addresses.change(requireOwn(addresses, data.id, me).id, address)
  else addresses.add({ ...address, personId: me.id })
  return new Reply('保存成功')
})
route('POST address/del', ({ me, data }) => {
  addresses.remove({ id: requireOwn(addresses, data.id, me).id })
  return new Reply('删除成功')
})
