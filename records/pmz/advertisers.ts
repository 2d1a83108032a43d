export const ADVERTISER_PHONE = /^1[2-9]\d{9}$/
export const ADVERTISER_EMAIL = /^\w+([-.]\w+)*@[a-z\d]+([.-][a-z\d]+)*\.[a-z\d]+$/i

/** Advertisements use their own codes for Taiwan, Hong Kong and Macao. */
const AD_PROVINCES: Record<string, string> = { 71: '66', 81: '67', 82: '68' }
/** Converts a six-digit region code to the one used in advertisements. */
export const adRegion = (code: string) => (AD_PROVINCES[code.slice(0, 2)] ?? code.slice(0, 2)) + code.slice(2)
export function regionOfAd(code: string) {
  const [usual = code.slice(0, 2)] = Object.keys(AD_PROVINCES).filter((own) => AD_PROVINCES[own] === code.slice(0, 2))
  return usual + code.slice(2)
}
