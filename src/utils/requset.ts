import type { Account, Business, FamilyRoots, Services } from 'contract'
import { BASE_URL } from './base-url'
import { client } from './client'

/** For the services backend. Code 0 means success. */
export const requset = client<Services>({ root: BASE_URL.vq })
/** For the business, education and medical backends. Rejects if the code isn't 0. */
export const requsetFrs = client<Business>({ root: BASE_URL.frs, isSuccess: ({ code }) => code === 0 })
/** For the family-roots backend. Code 200 means success, 500 usually that there is no data. */
export const requsetKvr = client<FamilyRoots>({ root: BASE_URL.kvr })
/** For the account backend. Code 200 means success. */
export const requsetVj = client<Account>({ root: BASE_URL.vj })
