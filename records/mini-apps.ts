/** What the app and its backends call each mini-app: its area. The host with the account is `vj`. */
export const miniApps = {
  vj: { name: 'Novaru', pages: 'pages', root: '/vaxi-api/vj/', accent: '#408ef7' },
  vq: { name: 'Novaru', pages: 'pages-vq', root: '/vaxi-api/vqapp/', accent: '#408ef7' },
  kvr: { name: 'Kelvaro', pages: 'pages-kvr', root: '/vaxi-api/qpapi/', accent: '#cf4f3a' },
  pmz: { name: 'Pimzel', pages: 'pages-pmz', root: '/vaxi-api/pmz/', accent: '#1fa67a' },
  lnq: { name: 'Lunetta', pages: 'pages-lnq', root: '/vaxi-api/lnqapi/', accent: '#ee459c' },
  frs: { name: 'Faroshi', pages: 'pages-frs', root: '/vaxi-api/', accent: '#2257e9' },
  dvq: { name: 'Dorsena', pages: 'pages-dvq', root: '/vaxi-api/dvq/', accent: '#6a5ae0' },
  zvra: { name: 'Zuvira', pages: 'pages-qf', root: '/vaxi-api/zvra/', accent: '#00a06a' },
}
export type Area = keyof typeof miniApps
