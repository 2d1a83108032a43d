/*
 * Serves the festival pictures and looks up feature pictures by id, both from lists that are fixed
 * in the code.
 */
import { area } from '../shared/request/area'
import { festivals, OWN_DAY } from './festivals'

const { publicRoute } = area('kvr')

publicRoute('GET background/allImg3', () => festivals.map(({ picture }) => picture))

const picture = (name: string) => `/pages-kvr/static/laohuangli/${name}.png`
/** Pictures of features. `jinyong` is 0 for enabled features. */
const features = [
  { id: '14', background: OWN_DAY, jinyong: 0 },
  { id: '17', jinyong: 0 },
  { id: '15', background: picture('banner'), jinyong: 0 },
  { id: '24', background: picture('compass'), jinyong: 0 },
]
// The answer is a list even for a single id, and an empty one if the id is unknown.
publicRoute('GET JieRi/queryJieRiImg', ({ data }) => features.filter(({ id }) => id === String(data.id)))
