import type { MedicalUser } from 'contract/zvra/user'
import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import { businessUser } from '../frs/user'
import { area, Refusal, type Data } from '../shared/request/area'
import { personBy, type Person } from '../shared/request/people'
import { cares } from './care/record'
import { providerOf } from './providers'

const { on } = area('zvra')

const nameIn = (personId: string, type: typeof DOCTOR | typeof FOLK_DOCTOR) => {
  const provider = providerOf(personId, type)
  return provider ? { name: provider.name } : null
}
function medicalUser(person: Person): MedicalUser {
  const [doctor, folkDoctor] = [nameIn(person.id, DOCTOR), nameIn(person.id, FOLK_DOCTOR)]
  return {
    ...businessUser(person),
    status: 1,
    isDoctor: doctor ? 1 : 0,
    isNurse: providerOf(person.id, NURSE) ? 1 : 0,
    zvraDoctorDetailEntity: doctor,
    zvraDoctorDetailEntityFolk: folkDoctor,
  }
}

/** The other side of a consultation in one of its roles: doctors to everyone, patients to whom they have asked. */
function otherSide({ userId, type }: Data, me: Person): MedicalUser {
  const person = personBy(userId)
  const user = person && medicalUser(person)
  const isKnown = {
    1: () => Boolean(cares.first({ personId: person!.id, providerId: me.id })),
    2: () => Boolean(user!.zvraDoctorDetailEntity),
    3: () => Boolean(user!.zvraDoctorDetailEntityFolk),
  }[Number(type)]
  if (!user || !isKnown?.()) throw new Refusal('该用户不存在')
  return { ...user, mobile: '' }
}

on('POST user/getInfo', ({ me, data }) => (data.userId ? otherSide(data, me) : medicalUser(me)))
