import { area } from '../shared/request/area'

const { open } = area('kvr')

// Offerings and rite days bring their pictures with them.
for (const path of ['background/allImg2', 'background/allImg3']) open(path, () => [])

const picture = (name: string) => `/pages-kvr/static/laohuangli/${name}.png`
/** The almanac's card and what turns on it; what they lead to is open. */
const features = [
  { id: '15', background: picture('banner'), jinyong: 0 },
  { id: '24', background: picture('compass'), jinyong: 0 },
]
open('GET JieRi/queryJieRiImg', ({ data }) => features.filter(({ id }) => id === String(data.id)))
