import { repeat } from './scenes/landscape'

const PETALS = [
  'M0 26C-18 4 -14 -34 0 -52C14 -34 18 4 0 26Z',
  'M-8 24C-40 12 -46 -18 -40 -36C-24 -30 -12 -16 -9 0',
  'M-12 26C-44 30 -64 10 -68 -8C-56 -10 -46 -8 -38 -4',
]

/** Draws a lotus as a bud, or with one or two rings of petals. */
export const lineLotus = (colour: string, rings = 2, width = 4) =>
  `<g fill="none" stroke="${colour}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"><path d="${PETALS[0]}"/>${repeat(
    rings,
    (ring) => `<path d="${PETALS[ring + 1]}"/><path d="${PETALS[ring + 1]}" transform="scale(-1 1)"/>`,
  )}</g>`
