/*
 * Fills the address books of test users with entries at landmarks. The landmark supplies the
 * coordinates and district code, from which the region names and codes are derived, and the person
 * supplies name, phone and form of address.
 */
import { addressOfLandmark, landmark } from '../shared/place/landmarks'
import { namesOf } from '../shared/place/regions'
import { seed } from '../shared/store/seeds'
import { addresses } from '../vq/addresses'
import { seededPerson } from './people'

const seededAddresses: [person: number, place: string, title: string, door: string][] = [
  [1, '平江路', '家', '3幢502室'],
  [1, '金鸡湖大道88号', '公司', '12楼'],
  [2, '平江路', '家', '3幢502室'],
]
seed(() => {
  for (const [person, place, title, addressInfo] of seededAddresses) {
    const { id: personId, nickname: name, phone, sex } = seededPerson(person)
    const { code: xianc, latitude, longitude } = landmark(place)
    const { province: sheng, city: shi, district: xian } = namesOf(xianc)
    // The codes of province and city come from the district code by zeroing its end: 320508 gives
    // 320000 and 320500.
    addresses.add({
      personId,
      title,
      name,
      phone,
      sheng,
      shi,
      xian,
      xianc,
      addressInfo,
      latitude,
      longitude,
      sex: sex === '女' ? '女士' : '先生',
      shengc: xianc.slice(0, 2) + '0000',
      shic: xianc.slice(0, 4) + '00',
      address: addressOfLandmark(landmark(place)),
    })
  }
})
