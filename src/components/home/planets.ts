// Relative, as the configuration of the build imports this file, too.
import { miniApps, purposes } from '../../../records/mini-apps.ts'

export interface Planet {
  id: number
  name: string
  /** What the mini-app is for. */
  purpose: string
  /** The folder of the mini-app's start page, such as "pages-vq/tabbar". */
  url: string
  /** The animated picture. `still` loads faster and is sharper. */
  image: string
  still: string
  ringed: boolean
  bg: string
  titbg: string
  color: string
  /** "1" if the mini-app can be opened. */
  dictLabel: string
}

export const CHILDREN = miniApps.pmz.name
export const DATING = miniApps.lnq.name

const planet = (id: number, area: keyof typeof purposes, folder: string, picture: number, color: string): Planet => ({
  id,
  name: miniApps[area].name,
  purpose: purposes[area],
  url: `${miniApps[area].pages}/${folder}`,
  color,
  dictLabel: '1',
  image: `/static/shouye/${picture}.gif`,
  still: `/static/shouye/${picture}.avif`,
  ringed: picture === 2 || picture === 6,
  bg: `/static/shouye/bg${picture}.gif`,
  titbg: `/static/shouye/tit${picture}.png`,
})

export const planets = () => [
  planet(1, 'kvr', 'tabbar', 5, '#CF4F3A'),
  planet(2, 'vq', 'tabbar', 7, '#FFFFFF'),
  planet(3, 'pmz', 'index', 6, '#21B0C2'),
  planet(4, 'dvq', 'tabbar', 1, '#FFFFFF'),
  planet(5, 'zvra', 'tabbar', 4, '#7D532C'),
  planet(6, 'frs', 'tabbar', 2, '#335491'),
  planet(7, 'lnq', 'tabbar', 3, '#EE459C'),
]
