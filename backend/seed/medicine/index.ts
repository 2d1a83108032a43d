/*
 * Fills the medical part: people for the staff, clinics with their doctors, folk doctors, nurses,
 * and health articles with readers. Accounts are created first, since later steps find a person by
 * the phone number that follows from the place in `accounts`. Doctors, folk doctors and nurses all
 * pass through `addProvider`, which sets shared defaults and lets the caller replace them. Doctors
 * are then also added to their clinic as members.
 */
import type { ProviderType } from 'contract/zvra/providers'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { articles, favourites } from '../../shared/text/articles'
import { addressOfLandmark, landmark } from '../../shared/place/landmarks'
import { addPerson, people, type Person } from '../../shared/request/people'
import { namesOf } from '../../shared/place/regions'
import { seed } from '../../shared/store/seeds'
import { healthSubjects, readers } from '../../zvra/articles'
import { illnessId, withDepartments } from '../../zvra/departments'
import { hospitals, addMember } from '../../zvra/hospitals'
import { publicPosition } from '../../zvra/places'
import { providers, type Provider } from '../../zvra/providers'
import { seededPerson } from '../people'
import { healthTexts } from './articles'
import { accounts, clinics, folkDoctors, nurses } from './staff'

/** First phone number for doctors and nurses without a test account. The others follow in order. */
const FIRST_PHONE = 13700000001
const YEAR = new Date().getFullYear()
const twoDigits = (number: number) => String(number).padStart(2, '0')

/**
 * Numbers mean test users. A name is turned into its account's phone number: the third account has
 * 13700000003. Names must be unique in `accounts`, as the first match wins, and an unknown one
 * leads to 13700000000, which no account here gets.
 */
const personOf = (by: string | number): Person =>
  typeof by === 'number'
    ? seededPerson(by)
    : people.first({ phone: String(FIRST_PHONE + accounts.findIndex(([name]) => name === by)) })!

interface SeededProvider {
  by: string | number
  place: string
  workplace: string
  /**
   * Names of illnesses, separated by spaces. `illnessId` looks up each of them.
   */
  treats: string
  specialty: string
  intro: string
  patients: number
  content?: number
  /**
   * Left out for those who make no home visits. The fee is multiplied by 100 when it is stored.
   */
  visits?: [kilometres: number, fee: number]
}
/** Shifts places a little, so that they don't overlap on the map. */
const offset = (index: number) => ((index * 7) % 11) / 1000 - 0.005

/**
 * Stores one provider, with personal data from the account and the region from the landmark.
 * `otherFields` is spread last, so it replaces defaults such as the school, the position or the
 * years of work.
 */
function addProvider(type: ProviderType, provider: SeededProvider, otherFields: Partial<Provider>) {
  const { id: personId, nickname: name, sex, birthday } = personOf(provider.by)
  const { code: areaId, latitude, longitude } = landmark(provider.place)
  // The number of providers so far serves as the index for the shift on the map. The first moves
  // by -0.005 degrees of latitude and 0.005 of longitude; the pattern repeats after eleven.
  const index = providers.count()
  // Without visits both stay undefined, and the `&&` below keeps the fee that way instead of
  // making it NaN.
  const [visitDistance, visitFee] = provider.visits ?? []
  return providers.add({
    personId,
    type,
    name,
    sex,
    areaId,
    age: String(YEAR - Number(birthday.slice(0, 4))),
    politicalStatus: '群众',
    education: type === DOCTOR ? '硕士' : '大专',
    graduateSchool: '姑苏卫生学院',
    workAddress: provider.workplace,
    position: '',
    workYears: '',
    specialty: provider.specialty,
    personalInfo: provider.intro,
    personalImage: '',
    licenseImage: '/seed/papers/practice.jpg',
    serviceArea: Object.values(namesOf(areaId)).join('-'),
    departments: withDepartments(provider.treats.split(' ').map(illnessId)),
    receptionCount: provider.patients,
    goodCount: provider.content,
    visitDistance,
    visitFee: visitFee && visitFee * 100,
    placeName: provider.place,
    placeCode: areaId,
    ...publicPosition({ latitude: latitude + offset(index), longitude: longitude + offset(index + 3) }),
    ...otherFields,
  })
}

seed(() => {
  // The order of `accounts` fixes the phone numbers that `personOf` computes. Days stop at 27, so
  // each date exists in every month.
  accounts.forEach(([nickname, sex, birthYear, portraitNumber], index) =>
    addPerson({
      nickname,
      sex,
      phone: String(FIRST_PHONE + index),
      birthday: `${birthYear}-${twoDigits((index % 12) + 1)}-${twoDigits((index % 27) + 1)}`,
      header: `/seed/doctors/${twoDigits(portraitNumber)}.jpg`,
    }),
  )

  clinics.forEach(({ name, place, level, isPublic, intro, doctors }, index) => {
    const { code: areaId, latitude, longitude } = landmark(place)
    // The first doctor counts as the creator, so a clinic needs at least one.
    const { id: hospitalId } = hospitals.add({
      creatorId: personOf(doctors[0].by).id,
      name,
      level,
      areaId,
      latitude,
      longitude,
      header: `/seed/hospitals/${twoDigits(index + 1)}.jpg`,
      hospitalType: isPublic ? '公立医院' : '私立医院',
      introduction: intro,
      address: addressOfLandmark(landmark(place)),
      departments: [],
      zizhiImage: '/seed/papers/clinic.jpg',
    })
    for (const { position, school: graduateSchool, fee, success, ...provider } of doctors) {
      // A text about a success does two jobs: it is stored as the first case and marks the doctor
      // as famous. A fee of 30 is stored as 3000.
      const doctor = addProvider(
        DOCTOR,
        { ...provider, place, workplace: name },
        { position, graduateSchool, isFamous: Boolean(success), successCase1: success, consultFee: fee * 100 },
      )
      addMember(hospitalId, doctor, doctor.departments)
    }
  })
  for (const { fee, ...provider } of folkDoctors) addProvider(FOLK_DOCTOR, provider, { consultFee: fee * 100 })
  for (const { position, serviceType, years, ...provider } of nurses) {
    addProvider(NURSE, provider, { position, serviceType, workYears: String(years) })
  }
})

const HOUR = 3600_000
/** Test users who read articles. The new user (16) hasn't read any. */
const READERS = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 17, 18, 19, 20]
seed(() =>
  healthTexts.forEach(({ by, subject, title, content, pictures }, index) => {
    // The subject must match a name in `healthSubjects` exactly, or the seed stops here.
    const { id: subjectId, category } = healthSubjects.find(({ name }) => name === subject)!
    const personId = personOf(by).id
    const { id } = articles.add({
      area: 'zvra',
      subject: subjectId,
      category,
      title,
      content,
      personId,
      pictures: pictures.map((name) => `/seed/${name}.jpg`),
      details: {},
      createdAt: Date.now() - (index * 7 + 1) * HOUR,
    })
    // The first two articles, which are also the newest, become favourites of test user 1.
    if (index < 2) favourites.set(seededPerson(1).id, id, true)
    for (const reader of READERS) {
      // Spreads readers evenly without chance, about two in three per article. For the first one,
      // user 1 gives 7 and is left out, while user 2 gives 14 % 9 = 5 and counts. Authors given by
      // number don't read their own articles.
      if (reader !== by && (reader * 7 + index * 5) % 9 < 6) readers.set(seededPerson(reader).id, id, true)
    }
  }),
)
