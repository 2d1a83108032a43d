export interface Planet {
  id: number
  name: string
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

export const CHILDREN = 'Pimzel'
export const DATING = 'Lunetta'

const planet = (id: number, name: string, url: string, picture: number, color: string): Planet => ({
  id,
  name,
  url,
  color,
  dictLabel: '1',
  image: `/static/shouye/${picture}.gif`,
  still: `/static/shouye/${picture}.avif`,
  ringed: picture === 2 || picture === 6,
  bg: `/static/shouye/bg${picture}.gif`,
  titbg: `/static/shouye/tit${picture}.png`,
})

export const planets = () => [
  planet(1, 'Kelvaro', 'pages-kvr/tabbar', 5, '#CF4F3A'),
  planet(2, 'Novaru', 'pages-vq/tabbar', 7, '#FFFFFF'),
  planet(3, CHILDREN, 'pages-pmz/index', 6, '#21B0C2'),
  planet(4, 'Dorsena', 'pages-dvq/tabbar', 1, '#FFFFFF'),
  planet(5, 'Zuvira', 'pages-qf/tabbar', 4, '#7D532C'),
  planet(6, 'Faroshi', 'pages-frs/tabbar', 2, '#335491'),
  planet(7, DATING, 'pages-lnq/tabbar', 3, '#EE459C'),
]
