/**
 * `npx tsx pictures/draw.ts` runs all `drawings`. Pass a name to run only that one, or part of a path such as
 * "/pages-vq/static" to draw the matching videos and icons. Needs the fonts Quicksand and Noto CJK, gifsicle, ffmpeg,
 * espeak-ng and Chromium.
 */

import { drawFaces } from './faces'
import { drawGifts } from './gifts'
import { drawIcons } from './icons'
import { drawLessons } from './lessons'
import { drawMemorials } from './memorials'
import { drawAnimations } from './animations'
import { drawPlanets, drawStills } from './planets'
import { drawScenes } from './scenes'
import { drawAltars } from './scenes/altars'
import { drawAncestors } from './scenes/ancestors'
import { drawMedicine } from './scenes/medicine'
import { drawTerms } from './scenes/terms'
import { drawPortraits, drawSingles } from './scenes/portraits'
import { drawPoets } from './poets'
import { drawReadings } from './readings'
import { drawRites } from './rites'
import { drawBootPicture, drawLoginPictures, drawSkies } from './skies'
import { drawCourses } from './teaching'
import { drawTextbooks } from './textbooks'
import { drawTracks } from './tracks'
import { drawTunes } from './tunes'
import { drawVideos } from './videos'
import { drawSparkles, drawTitles } from './planet-titles'

const drawings: Record<string, () => unknown> = {
  planets: drawPlanets,
  stills: drawStills,
  skies: drawSkies,
  boot: drawBootPicture,
  login: drawLoginPictures,
  titles: drawTitles,
  sparkles: drawSparkles,
  icons: () => drawIcons(),
  animations: drawAnimations,
  faces: drawFaces,
  scenes: () => drawScenes(),
  altars: drawAltars,
  ancestors: drawAncestors,
  terms: drawTerms,
  memorials: drawMemorials,
  rites: drawRites,
  portraits: drawPortraits,
  singles: drawSingles,
  medicine: drawMedicine,
  poets: drawPoets,
  tunes: drawTunes,
  tracks: drawTracks,
  videos: () => drawVideos(),
  gifts: drawGifts,
  readings: drawReadings,
  lessons: drawLessons,
  courses: drawCourses,
  textbooks: drawTextbooks,
}
const wanted = process.argv.slice(2)
for (const name of wanted.length ? wanted : Object.keys(drawings))
  await (name.startsWith('/') ? Promise.all([drawIcons(name), drawVideos(name)]) : drawings[name]())
