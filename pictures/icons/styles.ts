/*
 * Draws four pictures for each theme: a tall ground, two banners and a small preview. A theme
 * supplies its gradient, its card colours and ready SVG markup for the scene; the ground joins
 * them, and the preview crops that same ground and lays cards over it. All of it is built while
 * the module loads. A theme's place in the list becomes the number in its paths, so inserting one
 * anywhere but at the end renumbers those after it.
 */
import { mixColours, random, repeat, ridges } from '../scenes/landscape'
import { moods, type MoodName } from '../scenes/moods'
import { banner, drawing, icon, tone, type Picture } from '../shapes'

interface Style {
  /** Background gradient. Has to be light, because text is shown on it. */
  ground: [string, string]
  /** Colours of the cards for merits and for family books. */
  colours: [string, string]
  /**
   * SVG markup laid over the gradient, in the coordinates of a ground 750 wide and 1624 high.
   */
  scene: string
}

/**
 * The nested picture ends exactly at the lower edge of the ground: 1124 + 500 = 1624.
 */
const hills = (mood: MoodName, seed: number) =>
  `<svg y="1124" width="750" height="500" opacity=".5">${ridges(moods[mood], seed, 4, 190)}</svg>`
const cloud = (x: number, y: number, size: number, colour: string) =>
  `<g transform="translate(${x} ${y}) scale(${size})" fill="none" stroke="${colour}" stroke-width="5" opacity=".3" stroke-linecap="round"><path d="M0 60h190M24 60a30 30 0 0 1 6-58 44 44 0 0 1 82 8 32 32 0 0 1 44 28 22 22 0 0 1 4 22M52 38a16 16 0 1 1 20-18M104 40a18 18 0 1 0-14-24"/></g>`
/**
 * Different multiples of the index keep size, x and y from hanging on one number. At index 0 all
 * three would get the same argument, which the caller avoids by adding 2.
 */
const leaf = (name: string, index: number) =>
  `<g opacity=".55">${icon(name, 60 + random(index) * 40, '', random(index * 7) * 680, 1180 + random(index * 5) * 380)}</g>`

/** Themes for the tabs of the family roots mini-app. */
const styles: Style[] = [
  {
    ground: ['#fbecd0', '#fdf6e8'],
    colours: ['#d9a14a', '#c9744a'],
    scene: cloud(500, 50, 1, '#d9a14a') + cloud(40, 1320, 1.2, '#d9a14a') + cloud(440, 1460, 1.4, '#d9a14a'),
  },
  {
    ground: ['#dcece4', '#f7f6ea'],
    colours: ['#6f9f86', '#5b86a4'],
    scene: `<circle cx="600" cy="1180" r="54" fill="#f0a878" opacity=".55"/>${hills('spring', 5)}`,
  },
  {
    ground: ['#e3eef8', '#fbf1f2'],
    colours: ['#d98a9c', '#6f93c4'],
    scene: `${repeat(7, (wave) => `<path d="M${40 + ((wave * 190) % 520)} ${1340 + wave * 38}h${120 + random(wave) * 120}" stroke="#8fb3d6" stroke-width="5" stroke-linecap="round" opacity=".4"/>`)}<g opacity=".6">${icon('lotus', 170, '', 60, 1370)}${icon('lotus', 120, '', 530, 1310)}</g>`,
  },
  {
    ground: ['#fbe3cd', '#fdf4e6'],
    colours: ['#d9803f', '#b8864b'],
    scene: hills('autumn', 9) + repeat(7, (index) => leaf(index % 3 ? 'maple-leaf' : 'fallen-leaf', index + 2)),
  },
]

function ground({ ground: [from, to], scene }: Style): Picture {
  return drawing(
    750,
    1624,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="0" y2="1"><stop stop-color="${from}"/><stop offset=".55" stop-color="${to}"/><stop offset="1" stop-color="${mixColours(from, to, 0.3)}"/></linearGradient></defs><rect width="750" height="1624" fill="url(#g)"/>${scene}`,
  )
}

function preview(style: Style): Picture {
  const card = (y: number, height: number, colour: string) =>
    `<rect x="60" y="${y}" width="630" height="${height}" rx="36" fill="${colour}"/>`
  const { content } = ground(style)
  // Shrinks 750 by 777 units to 330 by 342. Moving the ground up by 847 shows its lowest part,
  // since 847 + 777 = 1624. The cards lie 32 apart: the first ends at 60 + 170 = 230 and the next
  // starts at 262.
  return drawing(
    330,
    342,
    `<svg viewBox="0 0 750 777"><svg y="-847" width="750" height="1624">${content}</svg>${card(60, 170, tone(style.colours[0], 0.55))}${card(262, 170, tone(style.colours[1], 0.55))}${card(464, 110, '#ffffff')}</svg>`,
  )
}

export default Object.fromEntries(
  styles.flatMap((style, index) => {
    const at = (name: string) => `/seed/styles/${name}-${index + 1}.jpg`
    return [
      [at('ground'), ground(style)],
      [at('merits'), banner('red-paper-lantern', style.colours[0], 343, 92)],
      [at('books'), banner('scroll', style.colours[1], 343, 92)],
      [at('preview'), preview(style)],
    ]
  }),
) satisfies Record<string, Picture>
