/**
 * Defines the palettes that give a scene its season or time of day, and derives the permitted
 * names from the table itself. A scene takes a name, looks up the palette and mixes these colours
 * into its own.
 */
export interface Mood {
  /**
   * The pair stays a tuple because drawSky spreads it into the two colour parameters of a
   * gradient.
   */
  sky: [above: string, below: string]
  sun: string
  /**
   * Ridges blend from the first colour to the second as layers come closer, and scenes take the
   * second for foliage and tinting.
   */
  land: [far: string, near: string]
  wall: string
  wood: string
  accent: string
  /**
   * Adds stars, dims clouds and warms windows. Dusk sets it too, so it means lights are on and not
   * only deep night. When absent, it counts as day.
   */
  night?: boolean
}

/**
 * Using satisfies checks each palette yet keeps the exact keys, which a plain Record annotation
 * would widen to string.
 */
export const moods = {
  morning: {
    sky: ['#bcdcf2', '#fdeedd'],
    sun: '#fff6dc',
    land: ['#b9d3dc', '#4c8480'],
    wall: '#e4edf3',
    wood: '#d3a677',
    accent: '#4d86c9',
  },
  spring: {
    sky: ['#cfeae2', '#fff3e3'],
    sun: '#fff4cf',
    land: ['#c8e0cf', '#5b9b70'],
    wall: '#e6f0e3',
    wood: '#d9b083',
    accent: '#e58a9b',
  },
  summer: {
    sky: ['#7fc3ea', '#e3f5f0'],
    sun: '#fffbe2',
    land: ['#a8d4d0', '#2f8a6b'],
    wall: '#dcefef',
    wood: '#cfa06b',
    accent: '#2fa39a',
  },
  autumn: {
    sky: ['#f3d3a4', '#fdf0dc'],
    sun: '#fff0c4',
    land: ['#e3bd8f', '#a4552f'],
    wall: '#f6e6d0',
    wood: '#b97c4d',
    accent: '#cf6a3f',
  },
  winter: {
    sky: ['#b7cbe0', '#f3f5f9'],
    sun: '#fffdf2',
    land: ['#dbe5ee', '#86a0b5'],
    wall: '#e6ecf2',
    wood: '#b99a82',
    accent: '#c8523f',
  },
  rose: {
    sky: ['#f5c3cf', '#fff0e4'],
    sun: '#fff4df',
    land: ['#ecc3cf', '#a45f80'],
    wall: '#f9e4e6',
    wood: '#d8a584',
    accent: '#e0607f',
  },
  dusk: {
    sky: ['#46487f', '#f5a98a'],
    sun: '#ffe0b0',
    land: ['#a9779a', '#33305c'],
    wall: '#d9cfe2',
    wood: '#a9785a',
    accent: '#f08f5b',
    night: true,
  },
  night: {
    sky: ['#0f1a44', '#4a5fa6'],
    sun: '#fdf6dc',
    land: ['#53689f', '#131d42'],
    wall: '#4a5880',
    wood: '#8a6350',
    accent: '#f6c667',
    night: true,
  },
} satisfies Record<string, Mood>

/**
 * Follows the table, so a new palette becomes a valid name without further edits.
 */
export type MoodName = keyof typeof moods
