/*
 * Registers a user as a doctor, nurse or folk doctor, changes that record later, and adds
 * achievements to a doctor's record. `parseProvider` checks the form for new and changed records
 * alike and throws before anything is stored. Records are looked up by user and type: registering
 * needs that there is none yet, while the other routes need an existing one.
 */
import type { Business, StoredFields } from 'contract'
import type { ProviderType } from 'contract/zvra/providers'
import { DOCTOR, EDUCATIONS, FOLK_DOCTOR, NURSE, POLITICAL_STATUSES } from 'records/zvra/providers'
import { area, Refusal, Reply, type Data } from '../../shared/request/area'
import { ownPaper } from '../../shared/request/papers'
import type { Person } from '../../shared/request/people'
import { addressOf, namesOf } from '../../shared/place/regions'
import { validText } from '../../shared/request/validation'
import { localFile } from '../../shared/request/uploads'
import { departmentsIn } from '../departments'
import { providers } from '../providers'

const { route } = area('zvra')

const textIn = (data: Data, field: string, maxLength: number) => validText(data[field], maxLength)
/**
 * Accepts 1 or '1' and 2 or '2'. Anything else gives undefined, which `parseProvider` refuses.
 */
const sexOf = (sex: unknown) => ({ 1: '男' as const, 2: '女' as const })[Number(sex)]

/** Checks the registration of a doctor, nurse or folk doctor. */
function parseProvider(data: Data, type: ProviderType, me: Person) {
  const sex = sexOf(data.sex)
  // The city's code stands in when no district was sent.
  const areaId = String(data.areaId || data.cityId || '')
  const { province, city, district } = namesOf(areaId)
  const departments = departmentsIn(data.zvraKeshiDTO)
  // Holds only required fields, since one empty value here refuses the whole form. An unknown
  // education is undefined despite the `!` and is caught by the same check. Optional fields belong
  // in the returned object instead.
  const record = {
    name: textIn(data, 'name', 20),
    age: textIn(data, 'age', 3),
    education: EDUCATIONS.find((education) => education === data.education)!,
    graduateSchool: textIn(data, 'graduateSchool', 50),
    workAddress: textIn(data, 'workAddress', 50),
    personalInfo: textIn(data, 'personalInfo', 200),
    specialty: textIn(data, 'specialty', 200),
    licenseImage: ownPaper(data.licenseImage, me),
  }
  if (!Object.values(record).every(Boolean) || !sex || !province) throw new Refusal('请完善注册信息')
  // A folk doctor's position is stored as empty text even if the form contains one.
  const position = type === FOLK_DOCTOR ? '' : textIn(data, 'position', 20)
  if (type !== FOLK_DOCTOR && !position) throw new Refusal('请输入职务')
  if (type !== FOLK_DOCTOR && !departments.length) throw new Refusal('请选择科室')
  // An unknown political status becomes undefined and isn't refused. `serviceArea` skips missing
  // parts, so a city without a district gives two names joined by one hyphen.
  return {
    ...record,
    sex,
    position,
    departments,
    politicalStatus: POLITICAL_STATUSES.find((status) => status === data.politicalStatus),
    workYears: textIn(data, 'workYears', 2),
    personalImage: localFile(data.personalImage),
    serviceArea: [province, city, district].filter(Boolean).join('-'),
    areaId: addressOf(areaId).adcode,
  } satisfies StoredFields<
    Business['POST zvra/doctor/detail' | 'POST zvra/nurse/detail'],
    'nation isFolk authenticationStatus provinceId cityId departmentName zvraKeshiDTO fuwuAddress'
  >
}

/**
 * A missing `isFolk` becomes NaN and therefore means an ordinary doctor.
 */
const doctorType = ({ isFolk }: Data): ProviderType => (Number(isFolk) === 1 ? FOLK_DOCTOR : DOCTOR)
const ownProvider = ({ id: personId }: Person, type: ProviderType) => providers.first({ personId, type })

for (const [path, typeOf] of [
  ['doctor/detail', doctorType],
  ['nurse/detail', (): ProviderType => NURSE],
] as const) {
  route(`POST ${path}`, ({ me, data }) => {
    const type = typeOf(data)
    // Comes before parsing, so a user who is already registered gets this answer even for an
    // incomplete form.
    if (ownProvider(me, type)) throw new Refusal('您已注册，请勿重复提交')
    providers.add({ ...parseProvider(data, type, me), type, personId: me.id, receptionCount: 0 })
    return new Reply('注册成功')
  })
  route(`PUT ${path}`, ({ me, data }) => {
    const type = typeOf(data)
    const provider = ownProvider(me, type)
    if (!provider) throw new Refusal('请先完成注册')
    providers.change(provider.id, parseProvider(data, type, me))
    return new Reply('修改成功')
  })
}

/** Saves the doctor's achievements. From then on, the doctor is listed as famous. */
route('POST doctor/detail/mingYi', ({ me, data }) => {
  // Only an ordinary doctor's record counts here; being a nurse or folk doctor isn't enough.
  const doctor = ownProvider(me, DOCTOR)
  if (!doctor) throw new Refusal('请先注册成为在线医生')
  const achievements = {
    successCase1: textIn(data, 'successCase1', 200),
    successCase2: textIn(data, 'successCase2', 200),
    successCase3: textIn(data, 'successCase3', 200),
    personalStrength: textIn(data, 'personalStrength', 200),
    awardCertImage: ownPaper(data.awardCertImage, me),
  } satisfies StoredFields<Business['POST zvra/doctor/detail/mingYi'], 'acceptOnlineConsult'>
  if (!achievements.awardCertImage) throw new Refusal('请上传获奖证书')
  if (!Object.values(achievements).every(Boolean)) throw new Refusal('请完善成功案例和个人特长')
  // Kept apart from `achievements`, because a valid 0 would fail the `every(Boolean)` check above.
  // A missing value becomes NaN and so counts as 1.
  const acceptOnlineConsult = Number(data.acceptOnlineConsult) === 0 ? 0 : 1
  providers.change(doctor.id, { ...achievements, acceptOnlineConsult, isFamous: true })
  return new Reply('注册成功')
})
