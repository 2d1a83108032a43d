/*
 * Renders portraits as 240 by 240 SVG drawings and saves them as JPEG files under `public/seed`,
 * in one folder for each of the two tables. A table row holds four values, which `poet` turns into
 * a drawing, taking the headwear from `hats`. `drawPoets` walks through both tables and hands the
 * drawings to sharp. The paths are relative, so it has to run in the folder that contains
 * `public`.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { drawing, svg, tone } from './shapes'

type Hat = 'scarf' | 'tall' | 'knot' | 'woman'
/**
 * The key becomes the file name. The last number is the length of the beard in drawing units, and
 * it also decides the colour of brows and whiskers.
 */
const poets: Record<string, [hat: Hat, robe: string, ground: string, beard: number]> = {
  libai: ['knot', '#eef1f4', '#bcd3e6', 40],
  dufu: ['scarf', '#7a8791', '#e6dcc4', 56],
  sushi: ['tall', '#8a9d8a', '#dfe6cf', 48],
  wangwei: ['scarf', '#5f8a86', '#d3e6df', 34],
  baijuyi: ['scarf', '#a9774f', '#f3e2c3', 60],
  liqingzhao: ['woman', '#c98a9c', '#f5dfdd', 0],
  wanganshi: ['tall', '#6d6f8f', '#dcdde9', 44],
  dumu: ['scarf', '#b3574a', '#f0dccb', 22],
  xinqiji: ['knot', '#7c3f3a', '#ecd3b8', 30],
  menghaoran: ['knot', '#8da37c', '#e0ead2', 46],
  luyou: ['tall', '#4f6c86', '#d5e0e8', 62],
  taoyuanming: ['knot', '#c2a15c', '#f5ebc9', 52],
  wangchangling: ['scarf', '#3f5876', '#cfd9e6', 28],
  liuyuxi: ['scarf', '#7d5f8c', '#e5d9ea', 38],
  yangwanli: ['tall', '#5c9478', '#d4ead9', 40],
  lishangyin: ['scarf', '#3f6f78', '#cde3e3', 18],
}
const founders: typeof poets = {
  wangziqiao: ['knot', '#8fb3c9', '#e6eef3', 0],
  lilizhen: ['scarf', '#a98f5c', '#f1e6cc', 36],
  hui: ['knot', '#a4553a', '#f0d9bf', 40],
  liulei: ['scarf', '#5d7f6b', '#dce9dc', 50],
  hugongman: ['tall', '#7b4a3c', '#f0dccb', 46],
  luzhong: ['knot', '#c07a3a', '#f7e5c5', 58],
  zaofu: ['scarf', '#4c6a8c', '#d7e2ec', 28],
  taibo: ['tall', '#6f8a5a', '#e4ecd4', 52],
  linjian: ['knot', '#4f8577', '#d5e9e1', 24],
  weiziqi: ['tall', '#84658f', '#e9deee', 48],
  pengzu: ['knot', '#d8c7a0', '#dfe8d8', 70],
  jiangtaigong: ['scarf', '#b9bfc4', '#cfe0e6', 66],
}

const INK = '#2c2a33'
/**
 * The fragments use the coordinates of the whole drawing and are centred on x = 120, so they fit
 * only the head that `poet` draws.
 */
const hats: Record<Hat, string> = {
  scarf: `<path d="M82 88C78 62 88 52 97 49C95 30 108 22 120 22S145 30 143 49C152 52 162 62 158 88Q120 72 82 88Z" fill="${INK}"/><path d="M97 50Q120 60 143 50" fill="none" stroke="#55525f" stroke-width="3"/><path d="M80 78C60 84 52 104 54 124C66 116 78 104 83 90ZM160 78C180 84 188 104 186 124C174 116 162 104 157 90Z" fill="${INK}"/>`,
  tall: `<path d="M86 84L90 16Q120 6 150 16L154 84Q120 68 86 84Z" fill="#494654"/><path d="M80 92L82 40Q120 56 158 40L160 92Q120 74 80 92Z" fill="${INK}"/>`,
  knot: `<circle cx="120" cy="30" r="15" fill="${INK}"/><path d="M81 104C74 58 96 40 120 40S166 58 159 104C152 78 140 68 120 66S88 78 81 104Z" fill="${INK}"/><path d="M100 33H142" stroke="#c9a35a" stroke-width="5" stroke-linecap="round"/>`,
  woman: `<circle cx="98" cy="34" r="17" fill="${INK}"/><circle cx="142" cy="34" r="17" fill="${INK}"/><path d="M76 118C68 58 94 38 120 38S172 58 164 118C158 84 142 74 120 60C98 74 82 84 76 118Z" fill="${INK}"/><circle cx="120" cy="44" r="7" fill="#e8a3a8"/><circle cx="120" cy="44" r="3" fill="#fff2cf"/>`,
}

function poet([hat, robe, ground, beard]: (typeof poets)[string]) {
  const skin = '#f4d2b3'
  // The headwear also selects the face: 'woman' gets thinner brows, blush and no whiskers,
  // whatever the beard value is.
  const isWoman = hat === 'woman'
  // The limit itself still counts as dark: 44 and 45 give `INK`, 46 gives grey. Hair that belongs
  // to `hats` stays `INK` at any length.
  const hair = beard > 45 ? '#8d8b93' : INK
  const eye = (x: number) =>
    `<ellipse cx="${x}" cy="108" rx="3.4" ry="3.6" fill="${INK}"/><path d="M${x - 8} 96Q${x} 91 ${x + 8} 96" fill="none" stroke="${hair}" stroke-width="${isWoman ? 2 : 3.4}" stroke-linecap="round"/>`
  // The length moves the lower points while the upper edge stays fixed on the face. With 40 the
  // tip lies at y = 198; with 0 it is still at 158, just below the chin at 154, so a man with 0
  // keeps a short beard.
  const whiskers = `<path d="M97 126C100 142 110 146 120 146S140 142 143 126C149 ${140 + beard / 2} 134 ${150 + beard} 120 ${158 + beard}C106 ${150 + beard} 91 ${140 + beard / 2} 97 126Z" fill="${hair}"/><path d="M103 131Q112 122 120 127Q128 122 137 131Q128 134 120 131Q112 134 103 131Z" fill="${tone(hair, -0.2)}"/>`
  // SVG paints in document order, so the parts run from back to front: ground, robe, neck, collar,
  // ears, face, then whiskers, the mouth over them, and the headwear last to cover the top of the
  // head.
  return drawing(
    240,
    240,
    `<rect width="240" height="240" fill="${ground}"/><circle cx="186" cy="60" r="34" fill="#fff" opacity=".45"/><path d="M0 190Q50 140 96 178T240 150V240H0Z" fill="#fff" opacity=".35"/>
    <path d="M26 240C30 200 62 186 102 174H138C178 186 210 200 214 240Z" fill="${robe}"/>
    <path d="M104 136V172Q120 196 136 172V136Z" fill="${tone(skin, -0.1)}"/>
    <path d="M138 170L154 176L106 240H80Z" fill="${tone(robe, 0.5)}"/><path d="M102 170L86 176L112 212L122 200Z" fill="${tone(robe, 0.5)}"/><path d="M154 176L106 240M86 176L112 212" stroke="${tone(robe, -0.25)}" stroke-width="3"/>
    <circle cx="83" cy="110" r="8" fill="${skin}"/><circle cx="157" cy="110" r="8" fill="${skin}"/>
    <path d="M83 94C83 60 100 50 120 50S157 60 157 94C157 130 142 154 120 154S83 130 83 94Z" fill="${skin}"/>
    ${eye(105)}${eye(135)}<path d="M120 108Q116 118 121 120" fill="none" stroke="${tone(skin, -0.28)}" stroke-width="2.2" stroke-linecap="round"/>
    ${isWoman ? `<path d="M112 132Q120 139 128 132Q120 135 112 132Z" fill="#c4524f"/><circle cx="96" cy="122" r="8" fill="#ee8f7a" opacity=".3"/><circle cx="144" cy="122" r="8" fill="#ee8f7a" opacity=".3"/>` : whiskers + '<path d="M112 136Q120 141 128 136" fill="none" stroke="#b5574a" stroke-width="3" stroke-linecap="round"/>'}
    ${hats[hat]}`,
  )
}

export async function drawPoets() {
  // The shorthand keys become folder names, so renaming one of these two tables also moves its
  // pictures.
  for (const [folder, people] of Object.entries({ poets, founders })) {
    mkdirSync(`public/seed/${folder}`, { recursive: true })
    for (const [name, looks] of Object.entries(people))
      await sharp(svg(poet(looks)))
        .jpeg({ quality: 84, mozjpeg: true })
        .toFile(`public/seed/${folder}/${name}.jpg`)
  }
}
