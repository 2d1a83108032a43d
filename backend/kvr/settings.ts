/*
 * Stores each user's language and style and returns the data for the user's home page. Both
 * settings live in one profile with defaults, and callers who aren't logged in get the same
 * defaults. Values are matched against the fixed lists here before they are saved, so the routes
 * that read them can rely on a known language or style.
 */
import type { FamilyCharset, FamilyStyle } from 'contract/kvr/settings'
import { area, Refusal, Reply } from '../shared/request/area'
import type { Person } from '../shared/request/people'
import { profiles } from '../shared/store/profiles'
import { membershipsOf } from './members'
import { titleOf } from './merits'
import { hasHadVouchers } from './vouchers'

const { publicRoute, route } = area('kvr')

/**
 * The order matters, because setLanguage addresses the languages by position.
 */
const CHARSETS: FamilyCharset[] = ['Chiness', 'Traditional', 'English']
const userSettings = profiles<{ charset: FamilyCharset; styleId: string }>('relatives', {
  charset: 'Chiness',
  styleId: '1',
})

publicRoute('GET user/queryUserCharset', ({ me }) => ({ charset: me ? userSettings.of(me.id).charset : 'Chiness' }))
const saveLanguage = (me: Person, charset?: FamilyCharset) => {
  if (!charset) throw new Refusal('暂不支持该语言')
  userSettings.change(me.id, { charset })
}
route('GET user/saveUserCharset', ({ me, data }) => {
  saveLanguage(
    me,
    CHARSETS.find((charset) => charset === data.charset),
  )
  return new Reply('切换成功')
})
// Clients count from 1, so 3 selects "English". A 0 or a text that isn't a number finds no entry
// and is refused.
route('POST yincang/setLanguage', ({ me, data }) => saveLanguage(me, CHARSETS[Number(data.language) - 1]))

/**
 * Ids follow from the position, "1" to "4", and are saved in profiles. Reordering the names would
 * change the style of existing users.
 */
const styles = ['祥云', '青山', '荷塘', '金秋'].map((name, index): FamilyStyle => {
  const id = String(index + 1)
  const picture = (part: string) => `/seed/styles/${part}-${id}.jpg`
  const [homeBackground, myBackground] = [picture('ground'), picture('ground')]
  const [meritListImage, zupu] = [picture('merits'), picture('books')]
  return { id, name, switchPageImage: picture('preview'), homeBackground, myBackground, meritListImage, zupu }
})
const styleOf = (id: string) => styles.find((style) => style.id === id)

route('GET yincang/list', () => styles.map(({ id, name, switchPageImage }) => ({ id, name, switchPageImage })))
// The style exists, since the default is "1" and the route below saves only ids found in the list.
publicRoute('GET yincang/one', ({ me }) => styleOf(me ? userSettings.of(me.id).styleId : '1')!)
route('POST yincang/user/check/image/properties', ({ me, data }) => {
  const style = styleOf(String(data.imagePropertiesId))
  if (!style) throw new Refusal('该风格不存在')
  userSettings.change(me.id, { styleId: style.id })
  return `已切换为${style.name}风格`
})

route('POST user/userHome', ({ me }) => {
  const { nickname: name, header: touxiang, phone: zhanghao } = me
  const [qinyouhuanen, qinyoujiazu] = [
    membershipsOf('memorial', me.id).length,
    membershipsOf('ancestral', me.id).length,
  ]
  const ppgUserRole = hasHadVouchers(me.id) ? 1 : 0
  return { name, touxiang, zhanghao, nameRole: titleOf(me.id), qinyouhuanen, qinyoujiazu, ppgUserRole }
})

publicRoute('GET serverinfo/searchOne', () => ({ yansekaiguan: 0, budingUpgrade: 1 }))
