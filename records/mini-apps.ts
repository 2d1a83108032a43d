/** The mini-apps and their host app, `vj`. `accent` has enough contrast for text. */
export const miniApps = {
  vj: { name: 'Novaru', pages: 'pages', root: '/vaxi-api/vj/', bright: '#408ef7', accent: '#1268dd' },
  vq: { name: 'Novaru', pages: 'pages-vq', root: '/vaxi-api/vqapp/', bright: '#408ef7', accent: '#1268dd' },
  kvr: { name: 'Kelvaro', pages: 'pages-kvr', root: '/vaxi-api/qpapi/', bright: '#cf4f3a', accent: '#bb412e' },
  pmz: { name: 'Pimzel', pages: 'pages-pmz', root: '/vaxi-api/pmz/', bright: '#1fa67a', accent: '#177b5a' },
  lnq: { name: 'Lunetta', pages: 'pages-lnq', root: '/vaxi-api/lnqapi/', bright: '#ee459c', accent: '#ce1373' },
  frs: { name: 'Faroshi', pages: 'pages-frs', root: '/vaxi-api/', bright: '#2257e9', accent: '#2257e9' },
  dvq: { name: 'Dorsena', pages: 'pages-dvq', root: '/vaxi-api/dvq/', bright: '#6a5ae0', accent: '#6555df' },
  zvra: { name: 'Zuvira', pages: 'pages-qf', root: '/vaxi-api/zvra/', bright: '#00a06a', accent: '#0a7b55' },
}
export type Area = keyof typeof miniApps

/** What each mini-app is for, as shown above its name on the home tab. */
export const purposes = {
  vq: '服务招聘',
  kvr: '家族寻根',
  pmz: '儿童视频',
  lnq: '缘分情感',
  frs: '创业投融',
  dvq: '学习教育',
  zvra: '看病就医',
}
