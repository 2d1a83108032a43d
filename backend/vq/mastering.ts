/*
 * Lets people register as masters, pay the fee and edit their profile, and lets customers view and
 * collect masters. An application is stored unapproved and gets an order. Paying it sets `hasPaid`
 * and submits a review, and only the end of that review sets `approved`, which the public routes
 * demand. `validForm` checks the data both for new applications and for later changes.
 */
import type { Services, StoredFields } from 'contract'
import { isIdNumber } from 'records/id-number'
import { educations } from 'records/vq/masters'
import type { MasterProfile, OwnMaster } from 'contract/vq/masters'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { marks } from '../shared/store/marks'
import { notify } from '../shared/talk/notices'
import { alreadyPaid, placeOrder, PLATFORM, sell, unpaidOrder } from '../shared/money/orders'
import { ownPaper } from '../shared/request/papers'
import { userIdIn, type Person } from '../shared/request/people'
import { yuan } from '../shared/money/ledger'
import { centreOf } from '../shared/place/centres'
import { namesOf } from '../shared/place/regions'
import { reviews } from '../shared/time/reviews'
import { validText } from '../shared/request/validation'
import { localFile, localFiles } from '../shared/request/uploads'
import { categoryOf } from './categories'
import { masterRow, masters, type Master } from './masters'
import { BALANCE, payByCode } from './checkout'

const { route, publicRoute } = area('vq')

/** Fee for registering as a master, in cents. */
export const FEE = 9900
const MAX_SERVICES = 5
/**
 * Everything but 1, even a missing value, counts as 0. The routes below look up a person's master
 * by this kind, so one person can have a master of each.
 */
const kindOf = ({ isSpecial }: Data): 0 | 1 => (Number(isSpecial) === 1 ? 1 : 0)

/**
 * The review stores only the id, so data is never copied back from it when the master is approved.
 */
const applications = reviews<{ id: string }>('master', ({ personId, record: { id } }) => {
  masters.change(id, { approved: true })
  notify(personId, 'vq', '师傅入驻', '您的师傅入驻申请已通过，现在可以去抢单了。')
})

/**
 * Throws at the first check that fails, before the callers store anything.
 */
function validForm(data: Data, me: Person) {
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  const xianCode = text('xianCode', 6)
  // A check digit typed as a small x becomes X.
  const identity = text('identity', 18).toUpperCase()
  const idCardUrls = [ownPaper(data.positiveldentity, me), ownPaper(data.negativeldentity, me)]
  // Anything but an array counts as empty and is refused below. Entries after the fifth are
  // dropped without a refusal: of seven, the first five are kept.
  const wtSidList = (Array.isArray(data.wtSidList) ? data.wtSidList : [])
    .slice(0, MAX_SERVICES)
    .map((category: { id?: unknown } | null) => categoryOf(category?.id))
  if (!text('name', 7) || !text('experience', 500)) throw new Refusal('请填写姓名和工作经验')
  if (!isIdNumber(identity)) throw new Refusal('请输入正确身份证号')
  // Also makes sure that `centreOf` gets the code of a known district below.
  if (!namesOf(xianCode).district) throw new Refusal('请选择所在地区')
  if (idCardUrls.includes('')) throw new Refusal('请上传身份证正反面')
  if (!wtSidList.length) throw new Refusal('请选择服务类型')
  // Takes the entry from `educations` instead of the text that was sent, which narrows the type to
  // the allowed values.
  const xueli = educations.find((education) => education === data.xueli)
  if (!xueli) throw new Refusal('请选择学历')
  return {
    header: localFile(data.header),
    name: text('name', 7),
    phone: validMobileNumber(data.phone),
    sex: data.sex === '女' ? ('女' as const) : ('男' as const),
    identity,
    xianCode,
    ...centreOf(xianCode),
    xueli,
    experience: text('experience', 500),
    positiveldentity: idCardUrls[0],
    negativeldentity: idCardUrls[1],
    wtSidList,
  } satisfies StoredFields<
    Services['POST shifurenzheng/addShenfenzheng' | 'POST waiter/update'],
    'pickerText shengCode shiCode isSpecial isChecked visitingCategoryList skillIntro skillIntroImgs'
  >
}

route('GET waiter/search', ({ me, data }): OwnMaster | null => {
  const master = masters.first({ personId: me.id, isSpecial: kindOf(data) })
  if (!master) return null
  const { province, city, district } = namesOf(master.xianCode)
  const {
    id,
    header,
    name,
    phone,
    sex = '男',
    identity = '',
    xianCode,
    xueli,
    experience,
    skillIntro,
    isSpecial,
  } = master
  const { positiveldentity = '', negativeldentity = '', skillIntroImgs = '' } = master
  // The codes of province and city come from the first digits of the district: 320508 gives 320000
  // and 320500.
  return {
    id,
    header,
    name,
    phone,
    sex,
    identity,
    xianCode,
    xueli,
    experience,
    skillIntro,
    isSpecial,
    positiveldentity,
    negativeldentity,
    skillIntroImgs,
    pickerText: [province, city, district].join('-'),
    shengCode: xianCode.slice(0, 2) + '0000',
    shiCode: xianCode.slice(0, 4) + '00',
    isChecked: applications.waits(me.id, id) ? 1 : 0,
    visitingCategoryList: master.wtSidList,
  }
})

route('POST shifurenzheng/addShenfenzheng', ({ me, data }) => {
  const isSpecial = kindOf(data)
  const existing = masters.first({ personId: me.id, isSpecial })
  // Paid but not approved means that the review is still waiting. An unpaid application may be
  // sent again.
  if (existing?.hasPaid) throw new Refusal(existing.approved ? '您已经是师傅了' : '正在审核中，请耐心等待')
  const application = validForm(data, me)
  // Sending the form again overwrites the unpaid master and keeps its id. All orders placed for it
  // therefore refer to the same record, and paying any of them is enough.
  const { id } = existing
    ? masters.change(existing.id, application)!
    : masters.add({ ...application, personId: me.id, isSpecial, skillIntro: '', approved: false })
  const order = placeOrder('vq', 'master', { id }, me)
  return new Reply('提交成功，请支付入驻费用', { orderNumber: order.id, money: yuan(order.cents) })
})
sell('vq', 'master', {
  subject: '师傅入驻费用',
  // Someone who applied twice has two orders for one master. After one is paid, `hasPaid` refuses
  // the other, so the fee isn't charged twice.
  price({ id }, me) {
    if (requireOwn(masters, id, me).hasPaid) throw alreadyPaid()
    return FEE
  },
  methods: [PLATFORM, BALANCE],
  // `approved` stays false here. The id is also passed as the key of the review, by which
  // `applications.waits` finds it in the other routes.
  paid({ personId, params: { id } }) {
    masters.change(id, { hasPaid: true })
    applications.submit(personId, { id }, id)
  },
})
route('POST shifuorder/zhifushifujiedan', ({ me, data }) =>
  payByCode(unpaidOrder('vq', 'master', data.orderNumber, me), data.paymentMethod, data, me),
)

route('POST waiter/update', ({ me, data }) => {
  const { id } = requireOwn(masters, data.id, me)
  // The data can't change during the review. Before the payment and after the approval it can, and
  // `approved` keeps its value, as `validForm` doesn't return it.
  if (applications.waits(me.id, id)) throw new Refusal('正在审核中，请耐心等待')
  masters.change(id, validForm(data, me))
  return new Reply('保存成功')
})

const MAX_CERTIFICATES = 6
route('POST waiter/addOrUpdSkillIntro', ({ me, data }) => {
  // Falls back to a master of the other kind. Someone who only has kind 1 is found even if the
  // request doesn't send `isSpecial`.
  const master = masters.first({ personId: me.id, isSpecial: kindOf(data) }) ?? masters.first({ personId: me.id })
  if (!master) throw new Refusal('您还没有入驻师傅')
  const pictures = localFiles(data.skillIntroImgs)
  masters.change(master.id, {
    skillIntro: validText(data.skillIntro, 200),
    skillIntroImgs: pictures.slice(0, MAX_CERTIFICATES).join(','),
  })
  return new Reply('保存成功')
})

export const favouriteMasters = marks('favourite master')
/**
 * Unknown and unapproved masters get the same refusal.
 */
const requirePublicMaster = (id: unknown): Master => {
  const master = masters.get(String(id))
  if (!master?.approved) throw new Refusal('该师傅已停止服务')
  return master
}

// The fields are picked one by one because everyone can read this. Spreading `master` would also
// send the identity number and the pictures of the identity card.
publicRoute('GET waiter/waiterIntro', ({ me, data }): MasterProfile => {
  const master = requirePublicMaster(data.wId)
  const row = masterRow(master)
  return {
    wid: master.id,
    mid: userIdIn('vq', master.personId),
    wrealname: master.name,
    wheader: master.header,
    wphone: master.phone,
    waiterTypes: row.waiterKeyWords,
    age: row.waiterAge,
    wexperience: master.experience,
    wxueli: master.xueli,
    skillIntro: master.skillIntro,
    skillIntroImgs: master.skillIntroImgs ?? '',
    isCollection: me && favouriteMasters.has(me.id, master.id) ? 1 : 0,
  }
})
route('POST waiterCollection/addCollection/:id', ({ me, context }) => {
  favouriteMasters.set(me.id, requirePublicMaster(context.req.param('id')).id, true)
  return new Reply('收藏成功')
})
// Doesn't require a public master, unlike adding, so that a favourite can still be removed after
// the master is gone.
route('POST waiterCollection/removeCollection/:id', ({ me, context }) => {
  favouriteMasters.set(me.id, context.req.param('id')!, false)
  return new Reply('已取消收藏')
})
