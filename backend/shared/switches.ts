/** Whether each mini-app can be opened from the home page. */
export const planets = {
  Kelvaro: true,
  Novaru: true,
  Pimzel: true,
  Dorsena: true,
  Zuvira: true,
  Faroshi: true,
  Lunetta: true,
}

/** 1 hides WeChat Pay and withdrawals to WeChat on some pages. */
export const weixinYinCang = 0

/** Ids of the switches that are on. Their meanings are in contract/vq/pushes.ts. */
export const ENABLED_SWITCHES = [3, 6, 7, 9, 10, 20, 23]
