/** Whether the planets of the home page can be opened. Closed ones are announced as coming soon. */
export const planets = {
  Kelvaro: true,
  Novaru: true,
  Pimzel: true,
  Dorsena: true,
  Zuvira: true,
  Faroshi: true,
  Lunetta: true,
}

/** 1 hides WeChat Pay and withdrawals to WeChat on the pages that check this switch. */
export const weixinYinCang = 0

/** Ids of the switches that are on. Their meanings are in contract/vq/pushes.ts. */
export const ENABLED_SWITCHES = [3, 6, 7, 9, 10, 20, 23]
