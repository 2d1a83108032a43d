/*
 * Composes portraits as SVG from choices that depend on a number alone, so the same number gives
 * the same person on each run. `bust` derives sex, age, colours, hair, collar and extras from the
 * number and stacks the parts; `face` puts a bust on a coloured square, and `drawFaces` writes
 * these squares as JPEG files. The choices are positions in the lists below, so reordering or
 * lengthening a list changes existing people.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg, tone, type Picture } from './shapes'

/** Number of portraits for test users. Odd numbers are women, even ones men, and the last ten are older people. */
export const FACES = 60
/**
 * First number of the older people, who run from here to `FACES`, so 51 to 60. Raising `FACES`
 * alone would add elders, not younger people.
 */
const ELDERS = 51
/** Additional portraits for the dating mini-app. */
export const SINGLES = 40

const backgrounds = ['#cfe0f5', '#f6dccb', '#d6e8d8', '#e5d9ef', '#f5e6bf', '#cfe7e6', '#f4d3da', '#dde1ea']
const skinColours = ['#f8d9c0', '#f3cbab', '#efc3a0', '#e3af88', '#fae0cc']
const hairColours = ['#2a2326', '#382a2a', '#241f2b', '#4c352c', '#302c34']
const greyHairColours = ['#b9bac2', '#dadbe0', '#8f9099']
const clothColours = [
  '#4d6fa8',
  '#b5574f',
  '#4f8a78',
  '#e2b04f',
  '#7a659f',
  '#f1ece4',
  '#39465e',
  '#d98a8f',
  '#7f9f6a',
  '#c4723f',
]

/** SVG paths of the hair behind and in front of the head. */
type Hair = [behind: string, before: string]
/**
 * `bust` chooses by position, and `oldWomen` borrows entry 2, the bun, so a new style in front of
 * it would alter the older women too. The coordinates fit a head centred on x = 120.
 */
const women: Hair[] = [
  // long, parted
  [
    'M76 98C70 50 92 33 120 33S170 50 164 98C164 140 176 168 178 200Q120 224 62 200C64 168 76 140 76 98Z',
    'M81 112C74 62 96 44 121 44S166 62 159 112C156 86 140 70 112 58C104 80 90 92 81 112Z',
  ],
  // chin-length
  [
    'M74 100C68 50 92 34 120 34S172 50 166 100C166 124 168 140 160 152Q120 166 80 152C72 140 74 124 74 100Z',
    'M82 104C76 58 98 44 120 44S164 58 158 104C156 94 152 88 148 82Q118 88 94 80C88 86 84 94 82 104Z',
  ],
  // bun
  [
    'M102 32a18 17 0 1 1 36 0a18 17 0 1 1-36 0ZM80 96C76 54 96 38 120 38S164 54 160 96Z',
    'M82 102C78 60 98 44 120 44S162 60 158 102C154 82 142 66 120 64S86 82 82 102Z',
  ],
  // side ponytail
  [
    'M78 96C74 52 94 36 120 36S168 52 163 96C176 116 186 150 172 190C160 196 152 190 152 180C160 150 152 124 150 110Z',
    'M82 106C76 60 98 43 122 43S164 60 158 104C154 84 148 72 138 64C122 80 98 82 82 106Z',
  ],
  // shoulder-length waves
  [
    'M74 98C66 50 92 32 120 32S174 50 166 98C180 112 168 128 178 144C186 162 172 176 160 172Q120 184 80 172C68 176 54 162 62 144C72 128 60 112 74 98Z',
    'M81 108C74 62 96 43 120 43S166 62 159 108C158 86 148 72 130 60C120 78 92 84 81 108Z',
  ],
]
/**
 * The hair behind the head is an empty path here, which SVG draws as nothing, so `bust` needs no
 * special case for it.
 */
const men: Hair[] = [
  ['', 'M82 100C74 58 92 38 124 37C154 36 166 62 158 100C155 88 153 82 148 74C130 80 108 78 98 68C90 76 86 86 82 100Z'],
  ['', 'M83 96C78 56 96 42 120 42S162 56 157 96C154 78 148 68 138 65Q120 61 102 65C92 68 86 78 83 96Z'],
  [
    '',
    'M82 100C76 62 88 44 104 42C118 28 152 32 158 56C162 70 160 86 158 100C155 86 152 78 147 72C132 72 116 66 104 68C92 72 86 84 82 100Z',
  ],
  [
    '',
    'M82 100C78 60 90 44 106 40C128 30 160 42 160 72C161 84 160 92 158 100C156 88 154 80 151 74C140 76 118 74 104 62C100 72 88 80 82 100Z',
  ],
]
/**
 * Styles for numbers above `FACES`. The extra ones stay out of `women` and `men` because a style
 * is a remainder of the list length: with a sixth entry in `women`, woman 11 would get style 5
 * instead of style 0.
 */
const younger: { women: Hair[]; men: Hair[] } = {
  women: [
    ...women,
    // two braids
    [
      'M78 96C74 52 94 36 120 36S166 52 162 96C170 120 174 150 170 192A9 9 0 0 1 154 190C158 152 156 124 152 108H88C84 124 82 152 86 190A9 9 0 0 1 70 192C66 150 70 120 78 96Z',
      'M82 106C76 60 98 43 120 43S164 60 158 106C154 86 140 72 120 57C100 72 86 86 82 106Z',
    ],
    // short
    [
      'M79 100C73 52 95 35 120 35S167 52 161 100C161 114 158 122 153 128H87C82 122 79 114 79 100Z',
      'M82 106C75 62 92 42 121 42C151 42 165 64 158 106C155 88 149 77 137 70C116 82 94 80 82 106Z',
    ],
  ],
  men: [
    ...men,
    // centre parting
    ['', 'M82 102C75 60 95 38 121 40C147 38 165 60 158 102C155 87 147 74 122 55C95 73 86 87 82 102Z'],
    // curly
    [
      '',
      'M82 101C74 89 77 71 86 63C83 47 101 36 112 43C119 32 137 33 142 44C157 45 165 60 159 72C165 84 163 93 158 101C155 89 150 81 146 77C138 82 130 75 122 78C113 82 104 75 96 80C90 84 85 91 82 101Z',
    ],
  ],
}
const oldMen: Hair[] = [
  ['', 'M82 104C77 84 82 66 96 56C90 70 90 84 89 102ZM158 104C163 84 158 66 144 56C150 70 150 84 151 102Z'],
  ['', 'M82 100C78 58 98 44 122 44S162 58 158 100C155 82 148 66 128 62Q98 62 82 100Z'],
]
const oldWomen: Hair[] = [
  women[2],
  [
    'M76 98C66 54 92 32 120 32S174 54 164 98C170 112 166 126 156 130H84C74 126 70 112 76 98Z',
    'M82 104C74 62 94 42 120 42S166 62 158 104C158 88 148 70 134 66C122 74 108 64 100 74C90 78 86 90 82 104Z',
  ],
]

/**
 * `bust` fetches entry 2 by its index for the doctor's coat, so the jacket has to stay third. The
 * `skin` argument receives the shaded colour of the neck, not the colour of the face.
 */
const collars: ((cloth: string, skin: string) => string)[] = [
  // round neck
  (cloth, skin) =>
    `<path d="M98 176Q120 202 142 176L134 168H106Z" fill="${skin}"/><path d="M97 175Q120 204 143 175" fill="none" stroke="${tone(cloth, -0.14)}" stroke-width="4"/>`,
  // open shirt
  (cloth, skin) =>
    `<path d="M104 170L120 208L136 170Z" fill="${skin}"/><path d="M104 168L90 178L112 206L120 206ZM136 168L150 178L128 206L120 206Z" fill="${tone(cloth, 0.28)}"/>`,
  // jacket and shirt
  (cloth) =>
    `<path d="M98 174L120 240L142 174L134 168H106Z" fill="#fbfaf6"/><path d="M104 169L94 178L112 196L120 186ZM136 169L146 178L128 196L120 186Z" fill="#fff"/><path d="M94 176L78 200L116 240H120ZM146 176L162 200L124 240H120Z" fill="${tone(cloth, -0.16)}"/>`,
  // high neck
  (cloth) => `<path d="M102 160Q120 168 138 160L142 182Q120 192 98 182Z" fill="${tone(cloth, 0.1)}"/>`,
]

/** Draws a person from the chest up, without background, 240 px wide and high. `coat` adds a doctor's coat. */
export function bust(number: number, coat = false): string {
  const woman = number % 2 === 1
  const elder = number >= ELDERS && number <= FACES
  // The step differs per feature, so that skin, hair and clothes don't repeat in the same rhythm,
  // and the seventh adds a slow drift. Number 10 with step 1.7 gives 17 + 1.43, rounded down to
  // 18, and 18 % 5 picks skin colour 3.
  const pick = <Item>(items: Item[], step: number) => items[Math.floor(number * step + number / 7) % items.length]
  const skin = pick(skinColours, 1.7)
  const shade = tone(skin, -0.13)
  const hair = elder ? pick(greyHairColours, 1.3) : pick(hairColours, 2.3)
  const cloth = coat ? '#f6f9fc' : pick(clothColours, 3.7)
  const young = number > FACES ? younger : { women, men }
  const styles = elder ? (woman ? oldWomen : oldMen) : woman ? young.women : young.men
  // Parity already decides the sex, so the number is halved to give neighbours of one sex
  // different hair: women 1, 3 and 5 get styles 0, 1 and 2, and woman 11 starts over at 0.
  const [behind, before] = styles[Math.floor(number / 2) % styles.length]
  const brow = elder ? tone(hair, -0.15) : tone(hair, 0.12)
  const ink = '#3a2a2a'
  // Of the elders 51 to 60, all but 51, 54, 57 and 60 wear glasses. Among the others it is 3, 4,
  // 10, 15, 17 and so on.
  const glasses = elder ? number % 3 !== 0 : number % 7 === 3 || number % 11 === 4
  // True for 16 and 46 within `FACES`, and for 76 beyond it.
  const beard = !woman && !elder && number % 30 === 16
  const smile = 5 + (number % 3) * 1.5
  const eye = (x: number) =>
    `<ellipse cx="${x}" cy="106" rx="3.5" ry="${elder ? 3 : 4}" fill="${ink}"/><circle cx="${x + 1.2}" cy="104.6" r="1.1" fill="#fff"/>${woman ? `<path d="M${x - 6} 103.5Q${x} 98.5 ${x + 6} 103.5" fill="none" stroke="${ink}" stroke-width="1.8" stroke-linecap="round"/>` : ''}`
  // The ids carry the number, so that busts of different people can share one SVG without taking
  // each other's gradients. The same number with and without a coat would clash.
  const id = `p${number}`
  // Later shapes cover earlier ones: back hair, body, neck, collar, ears, head, beard, front hair,
  // then features and glasses. The transform enlarges the figure around its middle line, as 120 ×
  // 1.12 − 14.4 = 120. The body ends at 240 × 1.12 − 6 = 262.8, below the lower edge, so no gap
  // shows there.
  return `<defs><linearGradient id="${id}s" x1="0" y1="0" x2="1" y2=".6"><stop stop-color="${tone(skin, 0.18)}"/><stop offset="1" stop-color="${skin}"/></linearGradient>
    <linearGradient id="${id}h" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(hair, 0.2)}"/><stop offset=".7" stop-color="${hair}"/></linearGradient>
    <linearGradient id="${id}c" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(cloth, 0.14)}"/><stop offset="1" stop-color="${cloth}"/></linearGradient></defs>
    <g transform="translate(-14.4 -6) scale(1.12)">
    <path d="${behind}" fill="${tone(hair, -0.12)}"/>
    <path d="M34 240C36 200 66 184 102 174H138C174 184 204 200 206 240Z" fill="url(#${id}c)"/>
    <path d="M105 134V168Q120 184 135 168V134Z" fill="${shade}"/>${(coat ? collars[2] : pick(collars, 1.1))(cloth, shade)}
    <circle cx="83" cy="107" r="8" fill="${skin}"/><circle cx="157" cy="107" r="8" fill="${shade}"/>
    <path d="M83 92C83 58 100 48 120 48S157 58 157 92C157 ${woman ? '126 140 152 120 152S83 126' : '130 144 153 120 153S83 130'} 83 92Z" fill="url(#${id}s)"/>
    ${beard ? `<path d="M84 112C86 140 100 156 120 156S154 140 156 112C150 126 138 124 120 124S90 126 84 112Z" fill="${hair}" opacity=".82"/>` : ''}
    <path d="${before}" fill="url(#${id}h)"/>
    <circle cx="96" cy="121" r="8" fill="#ee8f7a" opacity="${woman ? 0.3 : 0.16}"/><circle cx="144" cy="121" r="8" fill="#ee8f7a" opacity="${woman ? 0.3 : 0.16}"/>
    ${eye(105)}${eye(135)}
    <path d="M98 ${woman ? 94 : 95}Q105 ${woman ? 90 : 91} 112 94M128 94Q135 ${woman ? 90 : 91} 142 ${woman ? 94 : 95}" fill="none" stroke="${brow}" stroke-width="${woman ? 2.2 : 3.4}" stroke-linecap="round"/>
    <path d="M120 108Q117 118 121 120" fill="none" stroke="${tone(skin, -0.24)}" stroke-width="2" stroke-linecap="round"/>
    ${
      number % 4 === 1
        ? `<path d="M109 130Q120 ${132 + smile * 1.9} 131 130Q120 133 109 130Z" fill="#fff" stroke="${woman ? '#c4524f' : '#a4574c'}" stroke-width="2" stroke-linejoin="round"/>`
        : `<path d="M110 131Q120 ${131 + smile} 130 131" fill="none" stroke="${woman ? '#c9595a' : '#a4574c'}" stroke-width="${woman ? 3 : 2.5}" stroke-linecap="round"/>`
    }
    ${elder ? `<path d="M102 126Q99 132 102 138M138 126Q141 132 138 138M106 78Q120 75 134 78M109 84Q120 82 131 84" fill="none" stroke="${tone(skin, -0.18)}" stroke-width="1.6" stroke-linecap="round"/>` : ''}
    ${glasses ? `<g fill="#fff" fill-opacity=".16" stroke="${elder ? '#8a6a4a' : '#3c4254'}" stroke-width="2.2"><rect x="93" y="97" width="23" height="18" rx="8"/><rect x="124" y="97" width="23" height="18" rx="8"/><path d="M116 104Q120 101 124 104M93 103L85 101M147 103L155 101" fill="none"/></g>` : ''}
    </g>`
}

export function face(number: number): Picture {
  // Three has no common factor with the eight colours, so eight numbers in a row get eight
  // different grounds: 1 gives entry 3, 2 gives 6, 3 gives 1.
  const ground = backgrounds[(number * 3) % backgrounds.length]
  return drawing(
    240,
    240,
    `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(ground, 0.4)}"/><stop offset="1" stop-color="${ground}"/></linearGradient></defs><rect width="240" height="240" fill="url(#g)"/>${bust(number)}`,
  )
}

export async function drawFaces() {
  mkdirSync('public/seed/faces', { recursive: true })
  // Draws one portrait at a time, without those above `FACES`. The padding keeps file names at two
  // digits up to 99.
  for (let number = 1; number <= FACES; number++)
    await sharp(svg(face(number)))
      .jpeg({ quality: 84, mozjpeg: true })
      .toFile(`public/seed/faces/${String(number).padStart(2, '0')}.jpg`)
}
