/*
 * Draws photographed papers: both sides of an identity card, licences and certificates. row() puts
 * a printed label before a pixelated block where the value would be, each kind of paper arranges
 * such rows on a sheet, and paperOnTable() lays the sheet on a coloured table under a light.
 * Everything is drawn on import, including the portraits, which are read from public/seed/faces
 * relative to the working directory. Those two files must therefore exist before index.ts loads
 * this one, even if other icons are wanted.
 */
import { readFileSync } from 'node:fs'
import { drawing, icon, text, tone, type Picture } from '../shapes'

const [INK, LABEL, RED, GOLD] = ['#3b3a36', '#5585b4', '#cf3f36', '#c9a25c']

/** Draws pixels in place of a value, such as a number on an identity card. */
function pixelated(x: number, y: number, width: number, height = 20): string {
  // Half the height, so a block always has two rows of squares.
  const side = height / 2
  // Only whole columns are drawn: width 24 with side 10 gives two columns and four squares, and a
  // width below side gives none.
  const squares = Array.from({ length: Math.floor(width / side) * 2 }, (_, index) => {
    // The shade depends on index and y alone, so repeated runs draw the same picture. The
    // remainder, 0 to 5, gives amounts from 0.28 to 0.73.
    const shade = tone('#6d7480', 0.28 + ((index * 7 + (index % 5) * 3 + y) % 6) * 0.09)
    // Squares go down each column first: index 5 is column 2, lower row. The extra 0.5 closes the
    // seams between them.
    return `<rect x="${x + (index >> 1) * side}" y="${y - height + 3 + (index % 2) * side}" width="${side + 0.5}" height="${side + 0.5}" fill="${shade}"/>`
  })
  return squares.join('')
}
/**
 * Counts one size per character, which suits full-width Chinese labels: two characters at x 62 and
 * size 20 put the pixels at 118.
 */
const row = (label: string, x: number, y: number, width: number, size = 20, colour = INK) =>
  text(label, x, y, size, colour) + pixelated(x + label.length * size + 16, y, width, size)

/**
 * Only the sheet turns, about the centre of the picture. The lamp gradient comes last, so it
 * lights paper and table alike.
 */
const paperOnTable = (width: number, height: number, table: string, turn: number, sheet: string): Picture =>
  drawing(
    width,
    height,
    `<defs><radialGradient id="lamp" cx=".3" cy=".2" r="1"><stop stop-color="#fff" stop-opacity=".32"/><stop offset="1" stop-color="#000" stop-opacity=".14"/></radialGradient></defs>
    <rect width="${width}" height="${height}" fill="${table}"/><g transform="rotate(${turn} ${width / 2} ${height / 2})">${sheet}</g><rect width="${width}" height="${height}" fill="url(#lamp)"/>`,
  )

/**
 * Lines start 24 apart, from y 60 to 420; the inner svg in card() cuts off what passes its edge.
 */
const waves = Array.from(
  { length: 16 },
  (_, line) =>
    `<path d="M28 ${60 + line * 24}c110-44 190 44 300 0s190 44 284 0" fill="none" stroke="#9cc4d8" opacity=".4"/>`,
).join('')
/**
 * The sheet's coordinates count from the picture's corner, not the card's, which starts at 26,26.
 */
const card = (sheet: string) =>
  paperOnTable(
    640,
    404,
    '#8b7965',
    -1.2,
    `<rect x="30" y="32" width="586" height="350" rx="22" opacity=".25"/><rect x="26" y="26" width="588" height="350" rx="22" fill="#e8f1f2"/><svg x="26" y="26" width="588" height="350">${waves}</svg>${sheet}`,
  )
function portraitSide(face: string): Picture {
  // Embedded as base64, so the SVG needs no outside file when it is rendered.
  const portrait = readFileSync(`public/seed/faces/${face}.jpg`, 'base64')
  const rows = [
    row('姓名', 62, 88, 80, 20, LABEL),
    row('性别', 62, 134, 24, 20, LABEL),
    row('民族', 190, 134, 24, 20, LABEL),
  ]
  // The last block is a second address line without a label, set at 118 to line up with the first.
  rows.push(row('出生', 62, 180, 170, 20, LABEL), row('住址', 62, 226, 250, 20, LABEL), pixelated(118, 256, 180))
  // The square portrait is wider than its frame: the clip keeps 150 of 188, losing 19 on each
  // side.
  return card(
    `${rows.join('')}${row('公民身份号码', 62, 336, 330, 20, LABEL)}<clipPath id="p"><rect x="424" y="66" width="150" height="188" rx="6"/></clipPath><image href="data:image/jpeg;base64,${portrait}" x="405" y="66" width="188" height="188" clip-path="url(#p)"/>`,
  )
}
const emblemSide = card(
  `<circle cx="118" cy="124" r="48" fill="${RED}"/>${icon('mingcute:star-fill', 56, '#f5cf6b', 90, 94)}${text('居民身份证', 206, 148, 54, INK, 'font-weight="700" letter-spacing="14"')}${row('签发机关', 150, 286, 200)}${row('有效期限', 150, 332, 240)}`,
)

function licence(title: string, rows: [label: string, width: number][]): Picture {
  // Rows are 42 apart from y 236. Seven fit, the last at 488; an eighth would cross the inner
  // frame at 528.
  const lines = rows.map(([label, width], index) => row(label, 116, 236 + index * 42, width))
  return paperOnTable(
    800,
    600,
    '#6f6a64',
    0.8,
    `<rect x="40" y="42" width="728" height="524" opacity=".25"/><rect x="34" y="34" width="732" height="528" fill="#fdf9ec"/><rect x="54" y="54" width="692" height="488" fill="none" stroke="${GOLD}" stroke-width="9"/><rect x="68" y="68" width="664" height="460" fill="none" stroke="${GOLD}" stroke-width="2"/>
    <circle cx="400" cy="104" r="25" fill="${RED}"/>${icon('mingcute:star-fill', 30, '#f5cf6b', 385, 88)}${text(title, 400, 186, 50, INK, 'text-anchor="middle" font-weight="700" letter-spacing="10"')}${lines.join('')}
    <g opacity=".8"><circle cx="630" cy="438" r="58" fill="none" stroke="${RED}" stroke-width="5"/>${icon('mingcute:star-fill', 46, RED, 607, 415)}</g>`,
  )
}

/**
 * The colour is that of the table, not the paper. The sheet lies straight, and its three rows are
 * the same for every title.
 */
const certificate = (title: string, colour: string): Picture =>
  paperOnTable(
    600,
    420,
    colour,
    0,
    `<rect x="24" y="24" width="552" height="372" rx="6" fill="#fffdf5"/><rect x="38" y="38" width="524" height="344" fill="none" stroke="#d9b36a" stroke-width="3"/>${text(title, 303, 118, 40, '#8a5a1f', 'text-anchor="middle" font-weight="700" letter-spacing="6"')}${row('姓名', 92, 186, 70)}${row('编号', 92, 226, 190)}${row('发证日期', 92, 266, 120)}<circle cx="452" cy="300" r="46" fill="none" stroke="${RED}" stroke-width="5"/>${icon('mingcute:star-fill', 40, RED, 432, 280)}`,
  )

/** Documents uploaded by the test users. */
export default {
  '/seed/papers/card-man.jpg': portraitSide('02'),
  '/seed/papers/card-woman.jpg': portraitSide('03'),
  '/seed/papers/card-back.jpg': emblemSide,
  '/seed/papers/business.jpg': licence('营业执照', [
    ['统一社会信用代码', 220],
    ['名称', 320],
    ['类型', 200],
    ['法定代表人', 80],
    ['经营范围', 300],
    ['成立日期', 140],
  ]),
  '/seed/papers/practice.jpg': licence('执业证书', [
    ['姓名', 80],
    ['执业类别', 100],
    ['执业地点', 320],
    ['证书编码', 240],
    ['签发机关', 220],
  ]),
  '/seed/papers/clinic.jpg': licence('医疗机构执业许可证', [
    ['机构名称', 320],
    ['地址', 340],
    ['主要负责人', 80],
    ['诊疗科目', 300],
    ['登记号', 240],
  ]),
  '/seed/papers/skill.jpg': certificate('职业资格证书', '#2f5d8c'),
  '/seed/papers/patent.jpg': certificate('发明专利证书', '#8c2f2b'),
  '/seed/papers/honour.jpg': certificate('荣誉证书', '#b8453a'),
  '/seed/papers/teacher.jpg': certificate('教师资格证书', '#8c2f2b'),
} satisfies Record<string, Picture>
