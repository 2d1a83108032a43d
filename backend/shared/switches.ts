/** Which planets of the home orbit lead somewhere; the others say that they will come. */
export const planets = {
  Kelvaro: true,
  Novaru: true,
  Pimzel: true,
  Dorsena: true,
  Zuvira: true,
  Faroshi: true,
  Lunetta: true,
}

/** 1 hides WeChat Pay on the pay pages. */
export const weixinYinCang = 0

/** Numbers of the occasions on which pages may ask for a push to others. */
export const announcing = [3, 6, 7, 9, 10, 20, 23]
