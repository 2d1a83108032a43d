/*
 * Creates the doctors' portraits and the hospital pictures from the seed data for the medical
 * part. Portraits put a bust on a soft diagonal gradient and are numbered by face. Hospitals are
 * composed from landscape helpers plus a building whose height follows the clinic's level, and are
 * numbered by position in the list. Both loops wait for each file before starting the next.
 */
import { mkdirSync } from 'node:fs'
import sharp from 'sharp'
import { accounts, clinics } from '../../backend/seed/medicine/staff'
import { bust } from '../faces'
import { drawing, svg, text, tone } from '../shapes'
import { mixColours, random, verticalGradient, HEIGHT, repeat, ridges, drawSky, tree, WIDTH } from './landscape'
import { moods, type MoodName } from './moods'

const two = (number: number) => String(number).padStart(2, '0')
const GREENS = ['#00a878', '#2fa4a0', '#3f8fd0', '#e58a9c']

/**
 * Turns one running index into a grid position: with 4 columns, index 5 is column 1 in row 1.
 * About 28 percent of the windows are lit, and callers shift the seed so that the wings and the
 * tower show different patterns.
 */
const windows = (x: number, y: number, columns: number, rows: number, seed: number) =>
  repeat(columns * rows, (index) => {
    const [column, row] = [index % columns, Math.floor(index / columns)]
    const lit = random(seed + index) > 0.72
    return `<rect x="${x + column * 32}" y="${y + row * 34}" width="22" height="20" rx="3" fill="${lit ? '#ffe7ad' : '#cfe6ee'}"/>`
  })
const cross = (x: number, y: number, size: number, colour: string) =>
  `<circle cx="${x}" cy="${y}" r="${size}" fill="#fff"/><path d="M${x - size * 0.55} ${y}h${size * 1.1}M${x} ${y - size * 0.55}v${size * 1.1}" stroke="${colour}" stroke-width="${size * 0.34}" stroke-linecap="round"/>`

/**
 * Everything is measured upward from the ground line at 430. The wide wing is painted before the
 * central tower, which covers its middle, and the sign and door come after both.
 */
function hospital(mood: MoodName, seed: number, name: string, floors: number): string {
  const colour = GREENS[seed % GREENS.length]
  const [leaf, ground] = [mixColours(moods[mood].land[1], '#6fae86', 0.5), 430]
  const wall = verticalGradient('#ffffff', '#e6eef0')
  const side = verticalGradient(tone(colour, 0.78), tone(colour, 0.62))
  // Each floor adds 34, the row spacing of the windows, to a base of 84. Two floors give a tower
  // of 152 and wings of 118; six give 288 and 220. The wings are two floors lower but keep at
  // least one row.
  const [high, low] = [floors * 34 + 84, Math.max(floors - 2, 1) * 34 + 84]
  const door = `<rect x="335" y="${ground - 52}" width="80" height="52" fill="#9fc4cf"/><path d="M375 ${ground - 52}v52" stroke="#fff" stroke-width="3"/><rect x="318" y="${ground - 60}" width="114" height="10" rx="5" fill="${colour}"/>`
  // The board grows by 28 per character, enough for full-width characters at size 24 with spacing
  // 2. Six characters give a width of 192 starting at x 279, which stays centred on 375.
  const sign = `<rect x="${375 - name.length * 14 - 12}" y="${ground - 98}" width="${name.length * 28 + 24}" height="34" rx="6" fill="${colour}"/>${text(name, 375, ground - 73, 24, '#fff', 'text-anchor="middle" font-weight="700" letter-spacing="2"')}`
  return `<defs>${wall.defs}${side.defs}</defs>${drawSky(moods[mood], seed)}${ridges(moods[mood], seed, 2, 260, 430)}
  <rect y="${ground}" width="${WIDTH}" height="${HEIGHT - ground}" fill="${tone(leaf, 0.3)}"/><path d="M300 ${HEIGHT}L340 ${ground}H410L450 ${HEIGHT}Z" fill="#eef1f0"/>
  ${tree(70, 446, 1.5, leaf)}${tree(690, 446, 1.6, tone(leaf, 0.08))}
  <rect x="120" y="${ground - low}" width="510" height="${low}" rx="6" fill="${side.fill}"/>${windows(136, ground - low + 16, 4, Math.max(floors - 2, 1), seed)}${windows(498, ground - low + 16, 4, Math.max(floors - 2, 1), seed + 9)}
  <rect x="255" y="${ground - high}" width="240" height="${high}" rx="8" fill="${wall.fill}"/><rect x="255" y="${ground - high}" width="240" height="8" rx="4" fill="${colour}"/>
  ${windows(283, ground - high + 24, 6, floors - 1, seed + 5)}${cross(375, ground - high - 18, 24, colour)}${sign}${door}
  ${tree(170, 462, 0.8, tone(leaf, 0.05))}${tree(580, 462, 0.85, leaf)}`
}

export async function drawMedicine() {
  mkdirSync('public/seed/doctors', { recursive: true })
  mkdirSync('public/seed/hospitals', { recursive: true })
  // The fourth entry of an account selects the bust, the background colour and the file name.
  // Accounts with the same face write the same file again.
  for (const [, , , face] of accounts) {
    const ground = ['#cfe9df', '#d5e6f3', '#e3ecd9', '#dcebea'][face % 4]
    const sky = `<defs><linearGradient id="g" x1="0" y1="0" x2="1" y2="1"><stop stop-color="${tone(ground, 0.5)}"/><stop offset="1" stop-color="${ground}"/></linearGradient></defs><rect width="240" height="240" fill="url(#g)"/>`
    await sharp(svg(drawing(240, 240, sky + bust(face, true))))
      .jpeg({ quality: 84, mozjpeg: true })
      .toFile(`public/seed/doctors/${two(face)}.jpg`)
  }
  const light: MoodName[] = ['spring', 'morning', 'summer', 'autumn']
  // The position sets the light, the seed and the file number, so reordering the clinics changes
  // which picture belongs to which.
  for (const [place, { name, level }] of clinics.entries()) {
    // The lowest level must match exactly to get 2 floors, the second needs only its first
    // character for 4, and any other value gets 6.
    const floors = level === '一级' ? 2 : level.startsWith('二') ? 4 : 6
    await sharp(svg(drawing(WIDTH, HEIGHT, hospital(light[place % 4], place + 3, name, floors))))
      .jpeg({ quality: 80, mozjpeg: true })
      .toFile(`public/seed/hospitals/${two(place + 1)}.jpg`)
  }
}
