import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, icon, svg, tone, type Picture } from '../shapes'
import { building, type Timber } from './halls'
import { between, fall, land, many } from './land'
import { moods, type MoodName } from './moods'

/** Halls to choose from, plain to rich; each has its tiers, its altar and the country around it. */
const styles: (Timber & { mood: MoodName; country: string })[] = [
  { wood: '#a8493a', tiles: '#56636f', floor: '#cfc3b0', light: '#f8e7c2', mood: 'morning', country: 'pines birds' },
  { wood: '#8a5a3a', tiles: '#4b5a58', floor: '#c9c2b4', light: '#ffe9b8', mood: 'spring', country: 'water willows' },
  { wood: '#c23b32', tiles: '#d9a23e', floor: '#e6dcc8', light: '#ffefc4', mood: 'autumn', country: 'trees birds' },
  { wood: '#6d4334', tiles: '#3f4f74', floor: '#b9b6bd', light: '#ffdc8f', mood: 'night', country: 'pines' },
]

/** The country around a hall, as high as a phone. */
const outside = (mood: MoodName, country: string, seed: number) =>
  drawing(
    750,
    1624,
    `<rect width="750" height="1624" fill="${moods[mood].sky[0]}"/><svg x="-843" y="0" width="2436" height="1624" viewBox="0 0 750 500">${land(mood, seed, country)}</svg>`,
  )

/** A horizontal part of the hall: the tiers stand on one another without a seam. */
const tier = (timber: Timber, top: number, height: number): Picture =>
  drawing(750, Math.round((height / 630) * 750), `<svg viewBox="60 ${top} 630 ${height}">${building(timber, '')}</svg>`)

/** The wall behind an altar: panels, curtains, a quiet light where the portrait hangs. */
function inside({ wood, floor, light }: Timber): Picture {
  const panel = fall(tone(wood, 0.12), tone(wood, -0.35))
  const ground = fall(tone(floor, -0.1), tone(floor, -0.42))
  const cloth = between('#d9a441', wood, 0.2)
  return drawing(
    750,
    1624,
    `<defs>${panel.defs}${ground.defs}<radialGradient id="l"><stop stop-color="${light}" stop-opacity=".75"/><stop offset="1" stop-color="${light}" stop-opacity="0"/></radialGradient></defs>
    <rect width="750" height="1624" fill="${panel.fill}"/>${many(5, (column) => `<rect x="${column * 150 + 10}" y="220" width="130" height="880" rx="6" fill="none" stroke="${tone(wood, 0.3)}" stroke-width="4" opacity=".45"/><path d="M${column * 150 + 30} 250h90M${column * 150 + 30} 1070h90" stroke="${tone(wood, 0.4)}" stroke-width="3" opacity=".4"/>`)}
    <circle cx="375" cy="560" r="430" fill="url(#l)"/>
    <rect y="0" width="750" height="190" fill="${tone(wood, -0.45)}"/>${many(10, (fold) => `<path d="M${fold * 75} 0h75v170q-37 44-75 0Z" fill="${fold % 2 ? cloth : tone(cloth, -0.14)}"/>`)}<path d="M0 20H750" stroke="${tone(cloth, 0.35)}" stroke-width="8"/>
    <path d="M0 150C120 400 100 700 30 1120H0ZM750 150C630 400 650 700 720 1120H750Z" fill="${tone(cloth, -0.22)}"/><path d="M0 150C90 400 70 700 12 1120H0ZM750 150C660 400 680 700 738 1120H750Z" fill="${cloth}"/>
    ${icon('red-paper-lantern', 130, '', 110, 190)}${icon('red-paper-lantern', 130, '', 510, 190)}
    <rect y="1110" width="750" height="514" fill="${ground.fill}"/><path d="M0 1111H750" stroke="${tone(floor, 0.3)}" stroke-width="4"/>${many(6, (line) => `<path d="M${375 + (line - 2.5) * 120} 1110L${375 + (line - 2.5) * 300} 1624" stroke="#000" stroke-width="3" opacity=".1"/>`)}`,
  )
}

function frame({ wood, tiles }: Timber): Picture {
  const gold = between('#e3b85c', tiles, 0.12)
  return drawing(
    360,
    460,
    `<path fill-rule="evenodd" d="M12 0H348Q360 0 360 12V448Q360 460 348 460H12Q0 460 0 448V12Q0 0 12 0ZM44 44V416H316V44Z" fill="${tone(wood, -0.3)}"/><rect x="13" y="13" width="334" height="434" rx="8" fill="none" stroke="${gold}" stroke-width="6"/><rect x="38" y="38" width="284" height="384" fill="none" stroke="${gold}" stroke-width="9"/>
    ${[
      [26, 26],
      [334, 26],
      [26, 434],
      [334, 434],
    ]
      .map(([x, y]) => `<circle cx="${x}" cy="${y}" r="11" fill="${gold}"/>`)
      .join('')}`,
  )
}

function table({ wood, tiles }: Timber): Picture {
  const [top, front] = [fall(tone(wood, 0.3), tone(wood, 0.05)), fall(tone(wood, -0.1), tone(wood, -0.4))]
  const gold = between('#e3b85c', tiles, 0.1)
  return drawing(
    750,
    520,
    `<defs>${top.defs}${front.defs}</defs><path d="M70 0H680L750 250H0Z" fill="${top.fill}"/><path d="M0 250H750V284H0Z" fill="${tone(wood, 0.22)}"/><rect x="24" y="284" width="702" height="236" fill="${front.fill}"/>
    <path d="M150 250H600V440L375 506L150 440Z" fill="#c0392f"/><path d="M166 250H584V428L375 488L166 428Z" fill="none" stroke="${gold}" stroke-width="5"/>${icon('lotus', 120, '', 315, 290)}
    ${[60, 630].map((x) => `<rect x="${x}" y="312" width="60" height="170" rx="6" fill="none" stroke="${gold}" stroke-width="4" opacity=".7"/>`).join('')}`,
  )
}

function stele({ floor, wood }: Timber): Picture {
  const stone = fall(tone(floor, 0.1), tone(floor, -0.3))
  return drawing(
    420,
    720,
    `<defs>${stone.defs}</defs><path d="M60 110Q210-40 360 110V620H60Z" fill="${stone.fill}"/><path d="M88 126Q210 10 332 126V596H88Z" fill="none" stroke="${tone(floor, 0.3)}" stroke-width="5"/><rect x="166" y="170" width="88" height="400" rx="6" fill="${tone(wood, -0.35)}" opacity=".85"/><path d="M20 620H400L420 720H0Z" fill="${tone(floor, -0.34)}"/>${icon('lotus', 84, '', 168, 60)}`,
  )
}

/** Halls and altars for the seeded family area, under `public/seed/halls`. */
export async function drawAltars() {
  const save = async (path: string, picture: Picture) => {
    const drawn = sharp(svg(picture))
    if (path.endsWith('.jpg'))
      await drawn
        .flatten()
        .jpeg({ quality: 78, mozjpeg: true })
        .toFile('public/seed/' + path)
    else await drawn.png({ palette: true, quality: 90 }).toFile('public/seed/' + path)
  }
  mkdirSync('public/seed/halls', { recursive: true })
  for (const [index, style] of styles.entries()) {
    const number = index + 1
    await save(`halls/outside-${number}.jpg`, outside(style.mood, style.country, index * 7 + 2))
    await save(`halls/hall-${number}.png`, tier(style, 92, 366))
    await save(`halls/roof-${number}.png`, tier(style, 92, 140))
    await save(`halls/name-${number}.png`, tier(style, 232, 42))
    await save(`halls/base-${number}.png`, tier(style, 274, 184))
    await save(`halls/inside-${number}.jpg`, inside(style))
    await save(`halls/frame-${number}.png`, frame(style))
    await save(`halls/table-${number}.png`, table(style))
    await save(`halls/stele-${number}.png`, stele(style))
  }
}
