import type { HospitalListing } from 'records/zvra/hospitals'
import type { DoctorListing } from 'records/zvra/providers'
import { rowsOf } from '@/common/answers'
import { needLogin } from '@/common/session'
import { navigateTo, type Query } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { loadDepartments } from './departments'

async function find<Row>(url: string, data: object) {
  // Without them a list stands for itself; the next try brings them.
  loadDepartments().catch(() => undefined)
  return rowsOf(await requsetFrs<{ list: Row[]; total?: number }>({ url: 'zvra/' + url, method: 'GET', data }))
}
export const findDoctors = (query: object) => find<DoctorListing>('doctor/detail/list', query)
/** Nurses who come home. */
export const findNurses = (query: object) => find<DoctorListing>('nurse/detail/list', query)
export const findHospitals = (query: object) => find<HospitalListing>('hospital/page', query)
/** Who works in a hospital. */
export const findStaff = (query: object) => find<DoctorListing>('hospital/getMyTeam/person', query)

/** Everything but a look at the lists needs an account. */
export const openAsMember = (page: string, query?: Query) => needLogin() && navigateTo(page, query)
export const openDoctor = ({ userId, isFolk }: Pick<DoctorListing, 'userId' | 'isFolk'>) =>
  openAsMember('/pages-qf/searchdoctor/details', { userId, isFolk })
