import type { Ask, Business } from 'contract'
import type { DoctorListing } from 'contract/zvra/providers'
import { rowsOf } from '@/common/answers'
import { needLogin } from '@/common/session'
import type { Query } from '@/platform/addresses'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { loadDepartments } from './departments'

type Asked<Path extends keyof Business> = Ask<Business[Path]>
/** Without the departments a list stands for itself; the next try brings them. */
async function withDepartments<Row>(list: Promise<Parameters<typeof rowsOf<Row>>[0]>) {
  loadDepartments().catch(() => undefined)
  return rowsOf(await list)
}

export const findDoctors = (data: Asked<'GET zvra/doctor/detail/list'>) =>
  withDepartments(requsetFrs({ url: 'zvra/doctor/detail/list', method: 'GET', data }))
/** Nurses who come home. */
export const findNurses = (data: Asked<'GET zvra/nurse/detail/list'>) =>
  withDepartments(requsetFrs({ url: 'zvra/nurse/detail/list', method: 'GET', data }))
export const findHospitals = (data: Asked<'GET zvra/hospital/page'>) =>
  withDepartments(requsetFrs({ url: 'zvra/hospital/page', method: 'GET', data }))
/** Who works in a hospital. */
export const findStaff = (data: Asked<'GET zvra/hospital/getMyTeam/person'>) =>
  withDepartments(requsetFrs({ url: 'zvra/hospital/getMyTeam/person', method: 'GET', data }))

/** Everything but a look at the lists needs an account. */
export const openAsMember = (page: string, query?: Query) => needLogin() && navigateTo(page, query)
export const openDoctor = ({ userId, isFolk }: Pick<DoctorListing, 'userId' | 'isFolk'>) =>
  openAsMember('/pages-qf/searchdoctor/details', { userId, isFolk })
