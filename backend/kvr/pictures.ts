import { area } from '../shared/request/area'

const { open } = area('kvr')

// Halls, offerings and rite days bring their pictures with them.
for (const path of ['background/allImg', 'background/allImg2', 'background/allImg3', 'JieRi/queryJieRiImg'])
  open(path, () => [])
