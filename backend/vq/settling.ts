/*
 * Takes in companies that want to join and lets their owners edit them later. Both routes pass the
 * input through `validForm`, so an edit has to meet the same conditions as the first application.
 * A new company is stored with status 0 and handed to the reviews, whose callback approves it and
 * notifies the owner. Until then, edits are refused.
 */
import type { Services, StoredFields } from 'contract'
import { isIdNumber } from 'records/id-number'
import type { CompanyVideo } from 'contract/vq/enterprises'
import { area, Refusal, Reply, requireOwn, type Data } from '../shared/request/area'
import { validMobileNumber } from '../shared/person/codes'
import { notify } from '../shared/talk/notices'
import { ownPaper } from '../shared/request/papers'
import type { Person } from '../shared/request/people'
import { namesOf } from '../shared/place/regions'
import { reviews } from '../shared/time/reviews'
import { validText } from '../shared/request/validation'
import { localFile, localFiles } from '../shared/request/uploads'
import {
  APPROVED,
  companies,
  ENTERPRISE,
  HOUSEKEEPING,
  REPAIR,
  withName,
  type BusinessType,
  type Company,
} from './companies'

const { route } = area('vq')

/**
 * The review holds only the id, so approval works on the company's row as it is at that time.
 */
const applications = reviews<{ id: string }>('company', ({ personId, record: { id } }) => {
  const company = companies.change(id, { verifyStatus: APPROVED })!
  const next = company.businessType === ENTERPRISE ? '现在可以发布职位了。' : '支付端口费后即可接单。'
  notify(personId, 'vq', '企业入驻', `${company.fullName}的入驻申请已通过，${next}`)
})

const [MAX_PICTURES, MAX_VIDEOS] = [6, 3]
/**
 * The checks run in order, and the first that fails decides the message. Only the fields listed in
 * the result are taken over, so a request can't set `verifyStatus`, `personId` or `listedUntil`.
 */
function validForm(data: Data, businessType: BusinessType, me: Person): Partial<Company> {
  const text = (field: string, maxLength: number) => validText(data[field], maxLength)
  const citycode = text('citycode', 6)
  // An ID number can end in the check character X, so a typed "x" is stored in upper case.
  const shenFenZheng = text('shenFenZheng', 18).toUpperCase()
  const paper = (field: string) => ownPaper(data[field], me)
  const fullName = text('fullName', 40)
  if (!fullName || !text('companyIntro', 200)) throw new Refusal('请填写企业名称和介绍')
  if (!isIdNumber(shenFenZheng)) throw new Refusal('请输入正确身份证号')
  // A code without a province in the region names, such as a made-up one, counts as no address.
  if (!namesOf(citycode).province) throw new Refusal('请选择企业地址')
  if (!paper('businessLicense')) throw new Refusal('请上传营业执照')
  // Enterprises get by without pictures of the ID card; the other two kinds need both sides.
  if (businessType !== ENTERPRISE && !(paper('idcardFrount') && paper('idcardVerso')))
    throw new Refusal('请上传法人身份证')
  // Anything but a list counts as no videos. Entries without a usable video are dropped before the
  // limit applies: of five entries with two unusable ones, the other three are kept.
  const videos: CompanyVideo[] = Array.isArray(data.companyVideos) ? data.companyVideos : []
  return {
    fullName,
    citycode,
    shenFenZheng,
    logo: localFile(data.logo),
    memberName: text('memberName', 7),
    contactsPhone: validMobileNumber(data.contactsPhone),
    legalPerson: text('legalPerson', 7),
    wxCode: text('wxCode', 30),
    address: text('address', 200),
    addressName: text('addressName', 100),
    latitude: Number(data.latitude) || 0,
    longitude: Number(data.longitude) || 0,
    staffSize: text('staffSize', 20),
    companyIntro: text('companyIntro', 200),
    businessLicense: paper('businessLicense'),
    idcardFrount: paper('idcardFrount'),
    idcardVerso: paper('idcardVerso'),
    companyImgs: localFiles(data.companyImgs, MAX_PICTURES).join(),
    companyVideos: videos
      .map((video) => ({ cover: localFile(video?.cover), video: localFile(video?.video) }))
      .filter(({ video }) => video)
      .slice(0, MAX_VIDEOS),
  } satisfies StoredFields<
    Services['POST Company/companyno1' | 'POST Company/updategongsi'],
    'province city businessType pcity provincecode pcitycode industryName industryId'
  >
}

route('POST Company/companyno1', ({ me, data }) => {
  // Any value other than the two listed kinds, including a missing one, makes the company an
  // enterprise.
  const businessType = ([HOUSEKEEPING, REPAIR].find((kind) => kind === Number(data.businessType)) ??
    ENTERPRISE) as BusinessType
  const fields = validForm(data, businessType, me)
  // A user can have one company of each kind. Nothing is awaited between this check and `add`, so
  // two requests can't both pass it.
  if (companies.first({ personId: me.id, businessType })) throw new Refusal('您已经提交过入驻申请')
  const { id } = companies.add({
    ...(fields as Omit<Company, 'id' | 'createdAt'>),
    names: withName([], fields.fullName!),
    businessType,
    personId: me.id,
    verifyStatus: 0,
    listedUntil: 0,
  })
  // The last argument is the key by which `applications.waits` finds this review when the owner
  // tries to edit.
  applications.submit(me.id, { id }, id)
  return new Reply('提交成功，请等待审核')
})
route('POST Company/updategongsi', ({ me, data }) => {
  // The kind comes from the stored row, so an edit can't turn one kind of company into another.
  const { id, businessType, names } = requireOwn(companies, data.id, me)
  if (applications.waits(me.id, id)) throw new Refusal('正在审核中，请耐心等待')
  const form = validForm(data, businessType, me)
  // Former names stay on record, because job seekers' blocks also apply to them. The status isn't
  // touched, so an edit needs no new review.
  companies.change(id, { ...form, names: withName(names, form.fullName!) })
  return new Reply('保存成功')
})
