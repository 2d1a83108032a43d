/*
 * Creates care records between test patients and providers in different states. Past consultations
 * and visits are written straight to the store, with dates in the past, and consultations also get
 * their chat. The open requests at the end go through the same functions that handle requests,
 * followed by a paid order in the case of the consultation. Fees come from the provider's profile,
 * so the profiles have to exist before this seed runs.
 */
import type { ProviderType } from 'contract/zvra/providers'
import { CASE, CONSULTATION, FOLK_CONSULTATION, HOME_DIAGNOSIS, HOME_INJECTION, TEXT } from 'records/zvra/care'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { addressOfLandmark, landmark } from '../shared/place/landmarks'
import { completeByPlatform, placeOrder } from '../shared/money/orders'
import { userIdIn } from '../shared/request/people'
import { seed } from '../shared/store/seeds'
import { medicalTalk } from '../zvra/chat'
import { requestConsultation } from '../zvra/care/consultation'
import { PATIENT, roleOf } from '../zvra/care/conversation'
import { cares, EMPTY_CARE, type Care } from '../zvra/care/record'
import { requestVisit } from '../zvra/care/visit'
import { providerOf } from '../zvra/providers'
import { seededPerson } from './people'
import './medicine'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

interface SeededConsultation {
  /** Number of the test user, from 1. */
  patientNumber: number
  /**
   * Number of the test user who treats the patient. This user needs a profile of the given `type`,
   * as the fee is read from it.
   */
  providerNumber: number
  type: ProviderType
  /**
   * Hours since the start of the consultation, not since its request, which is dated a minute
   * earlier.
   */
  hoursAgo: number
  hasEnded?: boolean
  /** Symptoms and their duration, previous treatment, question. */
  case: [string, string, string]
  pictures?: string
  /** Messages by the doctor and the patient in turn, starting with the doctor. */
  texts: string[]
}
const consultations: SeededConsultation[] = [
  {
    patientNumber: 1,
    providerNumber: 9,
    type: DOCTOR,
    hoursAgo: 5,
    case: [
      '颈肩发紧两个月，最近两周右手手指偶尔发麻。',
      '没有就医，贴过膏药，休息后会缓解。体检血压 128/82。',
      '需要拍片检查吗？平时可以怎么缓解？',
    ],
    texts: [
      '您好。发麻的时候有没有拿不稳东西，或者走路踩棉花的感觉？',
      '没有，就是打字久了会麻，甩甩手就好。',
      '那先不急着拍片。每坐四十分钟起来活动，晚上热敷十五分钟，枕头不要太高。',
      '好的，大概多久能看出效果？',
      '一周左右。如果一周后仍然发麻，或者出现无力，请到医院做颈椎磁共振。',
    ],
  },
  {
    patientNumber: 1,
    providerNumber: 18,
    type: FOLK_DOCTOR,
    hoursAgo: 76,
    hasEnded: true,
    case: [
      '入冬以后手脚冰凉，晚上要很久才暖和。',
      '没有吃药。胃不太好，吃凉的会胀。',
      '平时可以喝点什么，泡脚有没有用？',
    ],
    texts: [
      '胃不好，就不要空腹喝姜茶。红枣五枚、桂圆三颗煮水，饭后喝。',
      '明白了，泡脚呢？',
      '水温四十度上下，一刻钟，微微出汗就停。饭后一小时内不要泡。',
      '谢谢马大夫，我先试两周。',
    ],
  },
  {
    patientNumber: 2,
    providerNumber: 17,
    type: DOCTOR,
    hoursAgo: 49,
    hasEnded: true,
    case: ['体检发现幽门螺杆菌阳性，偶尔反酸半年。', '还没有用药。', '需要马上治疗吗？家里人要不要一起查？'],
    texts: ['建议治疗，疗程十四天，要到医院开药，中途不要自己停。家里人可以一起做吹气试验。', '好的，我这周就去医院。'],
  },
  {
    patientNumber: 2,
    providerNumber: 1,
    type: DOCTOR,
    hoursAgo: 26,
    case: ['感冒好了以后干咳三周，夜里明显。', '吃过止咳糖浆，没有发烧。', '是不是转成肺炎了？要不要拍片？'],
    texts: ['没有发烧、活动时不喘，肺炎的可能性不大。咳嗽有没有痰？闻到油烟会不会加重？', '没有痰，闻到油烟马上就咳。'],
  },
]

/**
 * Stores one consultation and its conversation. The description goes both into the record and into
 * the first message, so the two show the same case.
 */
function addConsultation({
  patientNumber,
  providerNumber,
  type,
  hoursAgo,
  hasEnded,
  case: [description1, description2, description3],
  texts,
}: SeededConsultation) {
  const [patient, doctor] = [seededPerson(patientNumber), seededPerson(providerNumber)]
  const startedAt = Date.now() - hoursAgo * HOUR
  const role = roleOf(type)
  const description = { description1, description2, description3, image: '' }
  // One session per side, the patient's at index 0 and the doctor's at index 1. A message is added
  // through the session of its sender, and the care record keeps the id of the patient's.
  const participants = [
    medicalTalk.session(patient, PATIENT, doctor.id, role),
    medicalTalk.session(doctor, role, patient.id, PATIENT),
  ]
  // `EMPTY_CARE` has to be spread first, so that the values below replace its defaults.
  cares.add({
    ...EMPTY_CARE,
    ...description,
    personId: patient.id,
    providerId: doctor.id,
    type,
    orderType: type === DOCTOR ? CONSULTATION : FOLK_CONSULTATION,
    isVisit: false,
    state: hasEnded ? 'ended' : 'serving',
    cents: providerOf(doctor.id, type)!.consultFee!,
    isAnswered: true,
    startedAt,
    sessionId: participants[0].sessionId,
    createdAt: startedAt - MINUTE,
  })
  // `videoHeader` is itself a string of JSON, here an empty list inside the outer JSON.
  const content = JSON.stringify({ ...description, videoHeader: '[]' })
  medicalTalk.add(participants[0], { flag: CASE, title: '患者病情', content }, startedAt)
  // The doctor begins, so index 0 picks participant 1, index 1 picks participant 0, and so on. The
  // messages follow the case after 8, 12, 16 minutes, which keeps them behind the case message
  // dated `startedAt`.
  texts.forEach((text, index) =>
    medicalTalk.add(
      participants[(index + 1) % 2],
      { flag: TEXT, title: text, content: text },
      startedAt + (index + 2) * 4 * MINUTE,
    ),
  )
}

type Visit = [
  patientNumber: number,
  providerNumber: number,
  type: ProviderType,
  hoursAgo: number,
  state: Care['state'],
  remark: string,
]
const visits: Visit[] = [
  [1, 10, NURSE, 30, 'ended', '母亲出院后需要每天打一次低分子肝素，请帮忙打第一针并教我们怎么打。'],
  [2, 10, NURSE, 90, 'ended', '术后伤口换药，医院开了换药包。'],
]

seed(() => {
  consultations.forEach(addConsultation)

  // Added directly, which allows the old date and the finished state. `providerOf` must find a
  // profile of this type, or reading its fee throws.
  for (const [patientNumber, providerNumber, type, hoursAgo, state, remark] of visits) {
    const patient = seededPerson(patientNumber)
    const place = landmark('平江路')
    cares.add({
      ...EMPTY_CARE,
      personId: patient.id,
      providerId: seededPerson(providerNumber).id,
      type,
      orderType: type === NURSE ? HOME_INJECTION : HOME_DIAGNOSIS,
      isVisit: true,
      state,
      cents: providerOf(seededPerson(providerNumber).id, type)!.visitFee!,
      username: patient.nickname,
      mobile: patient.phone,
      address: addressOfLandmark(place),
      latitude: place.latitude,
      longitude: place.longitude,
      description1: '',
      description2: '',
      description3: remark,
      createdAt: Date.now() - hoursAgo * HOUR,
    })
  }

  // A consultation that was just paid and waits for the doctor.
  const mother = seededPerson(12)
  // The request takes the provider's user id in `zvra`, whereas the records added above hold the
  // person's own id.
  const care = requestConsultation(
    {
      orderType: CONSULTATION,
      serverUserId: userIdIn('zvra', seededPerson(17).id),
      description1: '母亲六十八岁，饭后胃胀、打嗝两周，早上口苦。',
      description2: '去年胃镜是慢性浅表性胃炎。吃过两天健胃消食片，没有黑便，体重没有变化。',
      description3: '需要再做胃镜吗？饮食上怎么调整？',
    },
    mother,
  )
  // The order refers to the care by its id, so it can only be placed after the request. Completing
  // it stands for the payment.
  completeByPlatform(placeOrder('zvra', String(CONSULTATION), { zvraUpServiceRecordId: care.id }, mother).id)

  for (const providerNumber of [9, 10]) {
    const place = landmark(providerNumber === 9 ? '月光码头' : '平江路')
    const { id: providerId } = seededPerson(providerNumber)
    // Requests a visit from doctor 9 and one from nurse 10, both for user 2. No order is placed
    // for them here. `visitFee` is in cents and `orderMoney` is not, hence the division: 19900
    // becomes 199.
    requestVisit(
      {
        orderType: providerNumber === 9 ? HOME_DIAGNOSIS : HOME_INJECTION,
        orderMoney: providerOf(providerId, providerNumber === 9 ? DOCTOR : NURSE)!.visitFee! / 100,
        serverUserId: userIdIn('zvra', providerId),
        username: '苏婉清',
        mobile: '13800000002',
        address: addressOfLandmark(place) + (providerNumber === 9 ? '12幢1801室' : '3幢502室'),
        latitude: place.latitude,
        longitude: place.longitude,
        remark:
          providerNumber === 9
            ? '外婆八十一岁，腿脚不便，最近走几步就心慌，想请医生来家里看看。'
            : '外婆需要输液三天，医院开了药和处方。',
      },
      seededPerson(2),
    )
  }
})
