import type { Account, Business, FamilyRoots, Services } from 'contract'
import { BASE_URL } from './base-url'
import { client } from './client'

/** Services backend: success is `code` 0. */
export const requset = client<Services>({ root: BASE_URL.vq })
/** Business root with education ("dvq/…") and medicine ("zvra/…"): resolves only with a success. */
export const requsetFrs = client<Business>({ root: BASE_URL.frs, judge: ({ code }) => code === 0 })
/** Family-roots backend: success is `code` 200, 500 says that nothing exists yet. */
export const requsetKvr = client<FamilyRoots>({ root: BASE_URL.kvr })
/** Account backend: success is `code` 200 or "200". */
export const requsetVj = client<Account>({ root: BASE_URL.vj })
