import type { Account, Business, FamilyRoots, Services } from 'contract'
import { BASE_URL } from './base-url'
import { client } from './client'

/** Services backend: code 0 is a success. */
export const requset = client<Services>({ root: BASE_URL.vq })
/** Business backend, also for education ("dvq/…") and medicine ("zvra/…"): resolves only with a success. */
export const requsetFrs = client<Business>({ root: BASE_URL.frs, isSuccess: ({ code }) => code === 0 })
/** Family-roots backend: code 200 is a success, 500 means that there is no data yet. */
export const requsetKvr = client<FamilyRoots>({ root: BASE_URL.kvr })
/** Account backend: code 200 or "200" is a success. */
export const requsetVj = client<Account>({ root: BASE_URL.vj })
