/** What an advertiser can be reached by. */
export const ADVERTISER_PHONE = /^1[2-9]\d{9}$/
export const ADVERTISER_EMAIL = /^\w+([-.]\w+)*@[a-z\d]+([.-][a-z\d]+)*\.[a-z\d]+$/i

/** Advertisements count Taiwan, Hong Kong and Macao on from the other provinces, and not as everything else does. */
const OWN_PROVINCES: Record<string, string> = { 71: '66', 81: '67', 82: '68' }
/** The six digits of a region as an advertisement has them. */
export const adRegion = (code: string) => (OWN_PROVINCES[code.slice(0, 2)] ?? code.slice(0, 2)) + code.slice(2)
/** The same as all others have them. */
export function regionOfAd(code: string) {
  const [usual = code.slice(0, 2)] = Object.keys(OWN_PROVINCES).filter((own) => OWN_PROVINCES[own] === code.slice(0, 2))
  return usual + code.slice(2)
}
