import { DOCTOR, FOLK_DOCTOR, NURSE } from 'records/zvra/providers'
import type { MedicalUser } from 'records/zvra/user'
import { businessUser } from '../frs/user'
import { area } from '../shared/area'
import { providerOf } from './providers'

const { on } = area('zvra')

on('user/getInfo', ({ me }): MedicalUser => {
  const doctor = providerOf(me.id, DOCTOR)
  const folkDoctor = providerOf(me.id, FOLK_DOCTOR)
  return {
    ...businessUser(me),
    status: 1,
    isDoctor: doctor ? 1 : 0,
    isNurse: providerOf(me.id, NURSE) ? 1 : 0,
    zvraDoctorDetailEntity: doctor ? { name: doctor.name } : null,
    zvraDoctorDetailEntityFolk: folkDoctor ? { name: folkDoctor.name } : null,
  }
})
