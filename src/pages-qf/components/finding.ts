/*
 * Searches for doctors, nurses, hospitals and staff, and opens pages for users who are logged in.
 * The searches all go through `withDepartments`, which starts loading the departments while the
 * list request is already running, and then returns the list's rows and total.
 */
import type { RequestData, Business } from 'contract'
import type { DoctorListing } from 'contract/zvra/providers'
import { rowsOf } from '@/common/responses'
import { needLogin } from '@/common/session'
import type { Query } from '@/platform/page-urls'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { loadDepartments } from './departments'

type QueryOf<Path extends keyof Business> = RequestData<Business[Path]>
/** Returns the rows of `list`. Also loads the departments in advance, for the filters. */
async function withDepartments<Row>(list: Promise<Parameters<typeof rowsOf<Row>>[0]>) {
  // Not awaited, so a slow or failed load doesn't hold up the list. The catch prevents an
  // unhandled rejection; the next call of `loadDepartments` sends a new request.
  loadDepartments().catch(() => undefined)
  return rowsOf(await list)
}

export const findDoctors = (data: QueryOf<'GET zvra/doctor/detail/list'>) =>
  withDepartments(requsetFrs({ url: 'zvra/doctor/detail/list', method: 'GET', data }))
export const findNurses = (data: QueryOf<'GET zvra/nurse/detail/list'>) =>
  withDepartments(requsetFrs({ url: 'zvra/nurse/detail/list', method: 'GET', data }))
export const findHospitals = (data: QueryOf<'GET zvra/hospital/page'>) =>
  withDepartments(requsetFrs({ url: 'zvra/hospital/page', method: 'GET', data }))
export const findStaff = (data: QueryOf<'GET zvra/hospital/getMyTeam/person'>) =>
  withDepartments(requsetFrs({ url: 'zvra/hospital/getMyTeam/person', method: 'GET', data }))

/**
 * Opens the page only if `needLogin` returns a truthy value; otherwise that result is returned and
 * no navigation starts.
 */
export const openAsMember = (page: string, query?: Query) => needLogin() && navigateTo(page, query)
export const openDoctor = ({ userId, isFolk }: Pick<DoctorListing, 'userId' | 'isFolk'>) =>
  openAsMember('/pages-qf/searchdoctor/details', { userId, isFolk })
