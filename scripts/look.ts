import { existsSync, readdirSync } from 'node:fs'
import sharp, { type OverlayOptions } from 'sharp'
import { openTown } from '../journeys/phone'

/**
 * Phone-size pictures of pages on one sheet.
 * npm run look -- /pages/login/login "/pages/user/userInfo?x=1" --as 1 --out look.png
 */
const [WIDTH, HEIGHT, LABEL] = [390, 844, 26]
const words = process.argv.slice(2)
const option = (name: string) => (words.includes(name) ? words.splice(words.indexOf(name), 2)[1] : undefined)
const person = Number(option('--as')) || undefined
const out = option('--out') ?? 'look.png'
const wait = Number(option('--wait') ?? 1200)

const built = () =>
  readdirSync('src', { recursive: true, encoding: 'utf8' })
    .filter((file) => /^pages.*\.vue$/.test(file) && !file.includes('components/'))
    .map((file) => '/' + file.replace(/\.vue$/, ''))
const paths = words.length ? words : built()
if (!existsSync('dist/index.html')) throw new Error('Build the app first: npm run build')

const town = await openTown()
const complaints = new Set<string>()
const tiles: OverlayOptions[] = []
const columns = Math.min(paths.length, 6)

async function take(path: string, index: number) {
  const page = await town.phone(person)
  page.on(
    'console',
    (line) => line.type() === 'error' && complaints.add(`${path}: ${line.text()} ${line.location().url}`),
  )
  page.on('pageerror', (error) => complaints.add(`${path}: ${error.message}`))
  await page.goto('about:blank')
  await page.goto(`${town.address}/#${path}`)
  await page.waitForTimeout(wait)
  const picture = await page.screenshot()
  await page.context().close()
  const [left, top] = [(index % columns) * (WIDTH + 12), Math.floor(index / columns) * (HEIGHT + LABEL + 12)]
  const name = Buffer.from(
    `<svg width="${WIDTH}" height="${LABEL}"><text x="4" y="18" font-size="14" font-family="sans-serif">${path.replace(/&/g, '&amp;')}</text></svg>`,
  )
  tiles.push(
    { input: name, left, top },
    { input: await sharp(picture).resize(WIDTH).png().toBuffer(), left, top: top + LABEL },
  )
}

const waiting = [...paths.entries()]
await Promise.all(
  Array.from({ length: 6 }, async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) await take(next[1], next[0])
  }),
)
await town.close()
const rows = Math.ceil(paths.length / columns)
const sheet = {
  width: columns * (WIDTH + 12),
  height: rows * (HEIGHT + LABEL + 12),
  channels: 3 as const,
  background: '#d9dce6',
}
await sharp({ create: sheet }).composite(tiles).png().toFile(out)
complaints.forEach((line) => console.log(line))
console.log(`${paths.length} pages on ${out}`)
