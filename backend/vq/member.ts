/*
 * Serves the signed-in user's own profile, preference switches and unread badges. Handlers receive
 * the user as `me`, and `memberOf` builds the app's row from it by adding the balance, the VIP
 * time left and the stored switches. Profile edits go to `people` and switches to `permissions`,
 * while the badges are worked out at each request from conversations, notices and feedback.
 */
import type { Member } from 'contract/vq/member'
import { area, BareResponse, Refusal, Reply } from '../shared/request/area'
import { originOf } from '../shared/request/device'
import { notices } from '../shared/talk/notices'
import { people, userIdIn, type Person } from '../shared/request/people'
import { ledger, yuan } from '../shared/money/ledger'
import { paidPeriods } from '../shared/time/paid-periods'
import { dayText } from '../shared/time/times'
import { localFile } from '../shared/request/uploads'
import { validNickname } from '../shared/request/validation'
import { servicesTalk } from './chat'
import { hasUnreadReply } from './feedback'
import { EMPLOYER, PERSONAL } from './operation-info'
import { permissions, type Switch } from './permissions'

const { route } = area('vq')

const balance = ledger('vq')

export const vip = paidPeriods('vq', 'vip')

/**
 * The VIP time is read once, so the flag and the end date agree. Of `payHash` only its presence is
 * sent, as '1', so the hash stays on the server.
 */
function memberOf(person: Person): Member {
  const vipLeft = vip.left(person.id)
  return {
    id: userIdIn('vq', person.id),
    phone: person.phone,
    nickname: person.nickname,
    header: person.header,
    sex: person.sex ? (person.sex === '男' ? 1 : 2) : '',
    birthdate: person.birthday || null,
    zhifupassword: person.payHash && '1',
    money: yuan(balance.balance(person.id)),
    isVip: vipLeft ? 1 : 0,
    vipEndTime: vipLeft ? dayText(Date.now() + vipLeft) : '',
    ...permissions.of(person.id),
    // Each phone itself drops unwanted push messages, so that one doesn't silence the others.
    message16: 1,
  }
}

route('POST member/selectMember', ({ me }) => memberOf(me))
route('POST member/searchGetId', ({ me }) => new BareResponse(memberOf(me)))
route('POST member/updateMember', ({ me, data }) => {
  const nickname = validNickname(data.nickname, me)
  if (!nickname) throw new Refusal('请输入用户名')
  const birthdate = String(data.birthdate)
  // A missing field becomes the text 'undefined', which fails the pattern, so the stored birthday
  // is kept.
  const birthday = /^\d{4}-\d\d-\d\d$/.test(birthdate) ? birthdate : me.birthday
  // '1' gives 男 and '2' gives 女. Other values give undefined, and the stored value stays.
  const sex = { 1: '男', 2: '女' }[Number(data.sex)] as Person['sex'] | undefined
  people.change(me.id, { nickname, birthday, sex: sex ?? me.sex, header: localFile(data.header) || me.header })
  return new Reply('保存成功！')
})
route('GET member/myQrcode', ({ me, context }) => {
  const qrcode = userIdIn('vq', me.id)
  return { qrcode, qrcontent: new URL(`/share/#/pages/loginFenxiang?fromcode=${qrcode}`, originOf(context)).href }
})

const asSwitch = (value: unknown): Switch => (Number(value) === 1 ? 1 : 0)
route('POST member/updateYinTiShi', ({ me, data }) => {
  if (data.message14 !== undefined) permissions.change(me.id, { message14: asSwitch(data.message14) })
  return new Reply('设置成功')
})
// Writes all four switches together, so a field left out of the form is stored as 0.
// `updateYinTiShi` instead leaves an absent switch alone.
route(
  'POST member/updateQuanXian',
  ({ me, data }) =>
    permissions.change(me.id, {
      message2: asSwitch(data.followList),
      message4: asSwitch(data.likeList),
      message6: asSwitch(data.guanZhuAiTe),
      message7: asSwitch(data.guanZhuPingLun),
    }),
  'form',
)

route('GET home/redHits', ({ me }) => {
  // `role` is the side on which the user takes part. The numbers 1 to 4 below are housekeeping
  // company, repair company, employer and master.
  const hasUnread = (role: number, yourType?: number) => servicesTalk.unread(me.id, role, yourType) > 0
  const myPageInform = notices.count({ personId: me.id, area: 'vq', read: false }) > 0
  return {
    myPageInform,
    homePageMessage: myPageInform || hasUnread(PERSONAL),
    searchJobChat: hasUnread(PERSONAL, EMPLOYER),
    houseServiceChat: hasUnread(1),
    maintainServiceChat: hasUnread(2),
    companyChat: hasUnread(3),
    waiterChat: hasUnread(4),
    advise: hasUnreadReply(me.id),
  }
})
