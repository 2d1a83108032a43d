/*
 * Returns a user's basic data together with the medical roles they hold. Without a `userId` the
 * caller gets their own data; with one, `otherParty` builds the same reply but releases it only
 * after a check that depends on `type`.
 */
import type { MedicalUser } from 'contract/zvra/user'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { businessUser } from '../frs/user'
import { area, Refusal, type Data } from '../shared/request/area'
import { authorOf, userIdIn, type Person } from '../shared/request/people'
import { cares } from './care/record'
import { providerOf } from './providers'

const { route } = area('zvra')

const providerName = (personId: string, type: typeof DOCTOR | typeof FOLK_DOCTOR) => {
  const provider = providerOf(personId, type)
  return provider ? { name: provider.name } : null
}
function medicalUser(person: Pick<Person, 'id' | 'phone' | 'nickname' | 'header'>): MedicalUser {
  const [doctor, folkDoctor] = [providerName(person.id, DOCTOR), providerName(person.id, FOLK_DOCTOR)]
  return {
    ...businessUser(person),
    status: 1,
    isDoctor: doctor ? 1 : 0,
    isNurse: providerOf(person.id, NURSE) ? 1 : 0,
    zvraDoctorDetailEntity: doctor,
    zvraDoctorDetailEntityFolk: folkDoctor,
  }
}

/** Returns the data of a patient or a doctor. Doctors can only load patients who have requested their service. */
function otherParty({ userId, type }: Data, me: Person): MedicalUser {
  const id = userIdIn('vj', String(userId))
  // The phone number goes in empty, as this reply is for someone else.
  const user = medicalUser({ ...authorOf(id), id, phone: '' })
  // Lets a patient still load someone they requested care from, even if the provider record isn't
  // found.
  const wasProvider = () => Boolean(cares.first({ personId: me.id, providerId: id }))
  // Functions, so that only the check for the requested `type` runs.
  const mayRead = {
    1: () => Boolean(cares.first({ personId: id, providerId: me.id })),
    2: () => Boolean(user.zvraDoctorDetailEntity) || wasProvider(),
    3: () => Boolean(user.zvraDoctorDetailEntityFolk) || wasProvider(),
  }[Number(type)]
  // An unknown `type` has no check and is refused like a forbidden user.
  if (!mayRead?.()) throw new Refusal('该用户不存在')
  return user
}

route('POST user/getInfo', ({ me, data }) => (data.userId ? otherParty(data, me) : medicalUser(me)))
