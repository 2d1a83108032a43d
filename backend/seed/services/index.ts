/*
 * Stores the neighbours, then companies with job openings, home service companies with their
 * offers, and finally the masters. The neighbours come first because findUser looks up owners in
 * the people store. Each company is saved before its positions or services, which carry its id and
 * its owner's id. Places are given as landmark names, from which coordinates and region codes are
 * taken.
 */
import { checkDigit } from 'records/id-number'
import { addressOfLandmark, landmark } from '../../shared/place/landmarks'
import { namesOf } from '../../shared/place/regions'
import { seed } from '../../shared/store/seeds'
import { categoryNamed, isRepair } from '../../vq/categories'
import { companies, ENTERPRISE, HOUSEKEEPING, REPAIR, withName, type BusinessType } from '../../vq/companies'
import { masters } from '../../vq/masters'
import { positionCategoryNamed } from '../../vq/position-categories'
import { IN_ONE_CITY, positions, RECRUITING, NO_END } from '../../vq/positions'
import { houseServices } from '../../vq/services'
import { cardOf } from '../people'
import { enterprises } from './enterprises'
import { seededMasters, homeCompanies } from './homes'
import { addNeighbours, findUser } from './people'

const HOUR = 3600_000
const YEAR = 365 * 24 * HOUR
const picture = (name: string) => `/seed/${name}.jpg`
/**
 * Items are separated by single spaces in the data, so none can contain a space.
 */
const words = (text: string) => text.split(' ')

interface CompanyData {
  /**
   * The owner, as a neighbour's name or a test user's number.
   */
  by: string | number
  name: string
  place: string
  logo: string
  intro: string
  size?: string
}
/**
 * Combines an owner and a landmark: contact details, birthday and card pictures come from the
 * owner, address and coordinates from the landmark. An owner whose phone ends in 000004 gets the
 * wxCode hr000004.
 */
function addCompany({ by, name, place, logo, intro, size = '20-99人' }: CompanyData, businessType: BusinessType) {
  const owner = findUser(by)
  const { code, latitude, longitude } = landmark(place)
  return companies.add({
    businessType,
    latitude,
    longitude,
    fullName: name,
    names: withName([], name),
    companyIntro: intro,
    staffSize: size,
    personId: owner.id,
    logo: picture(logo),
    shenFenZheng: identityNumber(code, owner.birthday, businessType),
    idcardFrount: cardOf(owner.sex).front,
    idcardVerso: cardOf(owner.sex).back,
    businessLicense: picture('papers/business'),
    memberName: owner.nickname,
    legalPerson: owner.nickname,
    contactsPhone: owner.phone,
    wxCode: `hr${owner.phone.slice(-6)}`,
    address: addressOfLandmark(landmark(place)),
    addressName: place,
    citycode: code,
    companyImgs: ['city-01', logo, 'business-06'].map(picture).join(),
    verifyStatus: 2,
    listedUntil: Date.now() + YEAR,
  })
}

/** Converts "a；b；c。" to an HTML list. */
const dutiesHtml = (text: string) =>
  `<p>岗位职责</p><ol>${text
    .replace(/。$/, '')
    .split('；')
    .map((duty) => `<li>${duty}</li>`)
    .join('')}</ol>`

/** Creates the number of an identity card. It can't be real, because its district code doesn't exist. */
function identityNumber(code: string, birthday: string, index: number) {
  // Gives 17 digits: four of the region, 99, eight of the birthday and three from the index.
  // 320583, 1978-04-13 and 3 become 32059919780413103. The index has to stay between 0 and 899, or
  // the length changes.
  const digits = `${code.slice(0, 4)}99${birthday.replace(/-/g, '')}${String(index + 100)}`
  return digits + checkDigit(digits)
}

seed(() => {
  addNeighbours()

  // The positions of different companies get alternating dates, so that lists mix the companies.
  enterprises.forEach((enterprise, index) => {
    const company = addCompany(enterprise, ENTERPRISE)
    // The time slots go through all companies before the next turn. With three companies, the
    // second one's first two openings get slots 2 and 5, so they are 10 and 25 hours old. shownIn
    // is the city of the district: 320571 becomes 320500.
    enterprise.openings.forEach(([postName, salaryLow, salaryUp, expRequire, minEducation, skills, text], turn) =>
      positions.add({
        postName,
        salaryLow,
        salaryUp,
        expRequire,
        minEducation,
        personId: company.personId,
        companyId: company.id,
        postId: positionCategoryNamed(postName).id,
        settlementType: IN_ONE_CITY,
        shownIn: companies.get(company.id)!.citycode.slice(0, 4) + '00',
        startsAt: 0,
        endsAt: NO_END,
        skill: words(skills),
        descr: dutiesHtml(text),
        status: RECRUITING,
        createdAt: Date.now() - (turn * enterprises.length + index + 1) * 5 * HOUR,
      }),
    )
  })

  homeCompanies.forEach((home, index) => {
    // Any kind other than repair counts as housekeeping.
    const company = addCompany(home, home.kind === 'repair' ? REPAIR : HOUSEKEEPING)
    const city = landmark(home.place).code.slice(0, 4) + '00'
    // Dates alternate between the companies as for the positions, but in steps of nine hours.
    home.offers.forEach(([title, category, salaryLow, salaryUp, keywords, pictures, includes], turn) => {
      const { id: vcId, nickname: vcName } = categoryNamed(category)
      houseServices.add({
        title,
        salaryLow,
        salaryUp,
        vcId,
        vcName,
        personId: company.personId,
        cid: company.id,
        keyWords: words(keywords),
        serviceImgs: words(pictures).map(picture),
        serviceDate: '周一至周日',
        serviceTime: '08:00-20:00',
        serviceCity: namesOf(city).city,
        serviceCode: city,
        serviceIntro: `<p>${includes}</p>`,
        state: 0,
        createdAt: Date.now() - (turn * homeCompanies.length + index + 1) * 9 * HOUR,
      })
    })
  })

  seededMasters.forEach(([by, place, services, experience, xueli, skillIntro], index) => {
    const { id: personId, nickname: name, header, phone, sex, birthday } = findUser(by)
    const { code: xianCode, latitude, longitude } = landmark(place)
    const wtSidList = words(services).map(categoryNamed)
    // One repair category among the services is enough to make isSpecial 0; it is 1 only if there
    // is none. An empty sex is stored as undefined.
    masters.add({
      personId,
      name,
      header,
      phone,
      xianCode,
      latitude,
      longitude,
      xueli,
      experience,
      skillIntro,
      wtSidList,
      isSpecial: wtSidList.some(({ id }) => isRepair(id)) ? 0 : 1,
      approved: true,
      hasPaid: true,
      sex: sex || undefined,
      identity: identityNumber(xianCode, birthday, index),
      positiveldentity: cardOf(sex).front,
      negativeldentity: cardOf(sex).back,
      createdAt: Date.now() - (index + 1) * 20 * HOUR,
    })
  })
})
