/** Which planets of the home orbit lead somewhere; the others say that they will come. */
export const planets = {
  Kelvaro: false,
  Novaru: false,
  Pimzel: false,
  Dorsena: false,
  Zuvira: false,
  Faroshi: false,
  Lunetta: false,
}
