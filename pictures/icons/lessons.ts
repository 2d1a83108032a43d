/*
 * Maps paths for words, lessons and poems to pictures. Banners and the owl come from shared
 * helpers, while the two poem backgrounds are ink landscapes built here from one colour each.
 */
import { banner, emoji, type Picture } from '../shapes'

/**
 * Layers 0, 1 and 2 get gradients m0, m1 and m2 with top opacities 0.34, 0.24 and 0.16. The hills
 * are painted from m2 to m0, so the faintest range lies at the back.
 */
const ink = (colour: string): Picture => ({
  width: 750,
  height: 460,
  content: `<defs>${[0.34, 0.24, 0.16].map((dark, layer) => `<linearGradient id="m${layer}" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${colour}" stop-opacity="${dark}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></linearGradient>`).join('')}</defs>
  <circle cx="600" cy="130" r="34" fill="${colour}" opacity=".2"/><path d="M0 330Q90 200 170 250T330 190Q390 150 440 220T600 240Q680 190 750 270V460H0Z" fill="url(#m2)"/>
  <path d="M0 380Q70 260 140 300T280 270Q350 230 400 330T620 320Q690 290 750 360V460H0Z" fill="url(#m1)"/><path d="M0 420Q100 340 190 380T400 390Q520 340 610 390T750 400V460H0Z" fill="url(#m0)"/>
  <path d="M470 150q11-11 22 0q11-11 22 0M530 118q8-8 16 0q8-8 16 0" fill="none" stroke="${colour}" stroke-opacity=".45" stroke-width="4" stroke-linecap="round"/>`,
})

export default {
  '/pages-dvq/static/words/grammar.png': banner('open-book', '#6a5ae0', 686, 200),
  '/pages-dvq/static/words/classes.png': banner('bookmark-tabs', '#3f9be8'),
  '/pages-dvq/static/words/irregular.png': banner('puzzle-piece', '#f08a4b'),
  '/pages-dvq/static/lessons/tutor.png': emoji('owl', 240),
  '/pages-dvq/static/poems/inside.png': ink('#6a5ae0'),
  '/pages-dvq/static/poems/outside.png': ink('#c08a3a'),
} satisfies Record<string, Picture>
