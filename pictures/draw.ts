import { drawPlanets } from './planets'

drawPlanets()
