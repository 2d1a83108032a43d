/*
 * Gets the carrier's proof in two steps over one path: a GET yields the numbers that a sheet
 * offers, and a POST trades the chosen one for the proof. The same GET tells beforehand whether
 * this login can be offered.
 */
import CarrierPage from './CarrierPage.vue'
import { request } from './network'
import { openSheet } from './sheets'

interface CarrierProof {
  username: string
  access_token: string
  openid: string
}
const PATH = '/phone/carrier'

export const canLogInByTap = () =>
  request({ url: PATH }).then(
    ({ statusCode }) => statusCode === 200,
    () => false,
  )

/** Returns the carrier's proof of the phone's number, or `undefined` if there is none. */
export async function oneTapLogin(page: { background?: string; agreement?: string } = {}) {
  const { data } = await request<{ numbers: string[] }>({ url: PATH })
  const number = await openSheet<string>(
    CarrierPage,
    { ...page, numbers: data.numbers },
    { from: 'full', dismissValue: '' },
  )
  // Without a chosen number it ends here, so that no proof is requested.
  if (!number) return undefined
  const proof = await request<CarrierProof>({ url: PATH, method: 'POST', data: { number } })
  return proof.statusCode === 200 ? proof.data : undefined
}
