import { drawFaces } from './faces'
import { drawIcons } from './icons'
import { drawPlanets } from './planets'
import { drawBootPicture, drawLoginPictures, drawSkies } from './skies'
import { drawSparkles, drawTitles } from './words'

/** `npx tsx pictures/draw.ts` draws everything, a name only that. Letters need the fonts Quicksand and Noto Sans CJK. */
const drawings: Record<string, () => unknown> = {
  planets: () => drawPlanets(),
  skies: drawSkies,
  boot: drawBootPicture,
  login: drawLoginPictures,
  titles: drawTitles,
  sparkles: drawSparkles,
  icons: drawIcons,
  faces: drawFaces,
}
const wanted = process.argv.slice(2)
for (const name of wanted.length ? wanted : Object.keys(drawings)) await drawings[name]()
