import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

let backends: ReturnType<typeof openBackends>
let pupil: Awaited<ReturnType<typeof backends.logIn>>
let fileUrl = ''
const photo = readFileSync(join(import.meta.dirname, 'exercises.test.jpg'))

async function upload(picture: Buffer, questionIndex?: number): Promise<string> {
  const form = new FormData()
  if (questionIndex !== undefined) form.append('questionIndex', String(questionIndex))
  form.append('file', new Blob([new Uint8Array(picture)]), 'photo.jpg')
  return (await pupil.request('file/imageUploadUrl', form)).data
}
beforeAll(async () => {
  backends = openBackends()
  pupil = await backends.logIn(12)
  fileUrl = await upload(photo)
})
afterAll(() => backends.app.close())

const TIMEOUT_MS = 60_000

/**
 * Returns a stored drawing, as systems have different fonts. To change one, delete its file and run its test on a system
 * with the font that the test names.
 */
async function drawn(name: string, svg: string): Promise<Buffer> {
  const file = join(import.meta.dirname, 'drawings', `${name}.jpg`)
  if (!existsSync(file)) writeFileSync(file, await sharp(Buffer.from(svg)).jpeg().toBuffer())
  return readFileSync(file)
}

async function regionsOf(fileUrl: string) {
  const { data } = await pupil.request('dvq/open/qietu', { fileUrl })
  return (JSON.parse(data).Result.regions as { boundingBox: string }[]).map(({ boundingBox }, index) => {
    const [left, top, right, , , bottom] = boundingBox.split(',').map(Number)
    return { index, left, top, width: right - left, height: bottom - top }
  })
}
type Region = Awaited<ReturnType<typeof regionsOf>>[number]
/** Crops an exercise like the app, at double size, and returns its solution. */
async function solutionOf(page: Buffer, { index, ...region }: Region) {
  const exercise = sharp(page)
    .extract(region)
    .resize(region.width * 2)
  return solutionFor(await exercise.jpeg().toBuffer(), index)
}
async function solutionFor(exercise: Buffer, index?: number) {
  const { data } = await pupil.request('dvq/open/souti', { fileUrl: await upload(exercise, index) })
  return JSON.parse(data).data.questions[0] as { questionBody: string; answer: string } | undefined
}
const answerTo = async (page: Buffer, region: Region) => (await solutionOf(page, region))?.answer

test('a photo is divided into exercises by their numbers', async () => {
  const regions = await regionsOf(fileUrl)
  expect(regions).toHaveLength(6)
  const answers = []
  for (const region of regions) answers.push(await answerTo(photo, region))
  expect(answers).toEqual(['17', '疑是地上霜', '苹果', 'x = 6', '26米', '王之涣'])
  expect(await pupil.request('dvq/open/qietu', { fileUrl: '/etc/passwd' })).toMatchObject({ msg: '图片不存在' })
})

test('a small file with a huge picture is refused', async () => {
  const white = { width: 8000, height: 8000, channels: 3, background: '#fff' } as const
  const bomb = await upload(await sharp({ create: white }).png().toBuffer())
  for (const path of ['qietu', 'souti', 'fanyi'])
    expect(await pupil.request(`dvq/open/${path}`, { fileUrl: bomb })).toMatchObject({ msg: '图片无法识别' })
})

test('a large photo with uneven light is divided and answered like a small one', async () => {
  const shadow = Buffer.from(
    '<svg width="3000" height="3333"><linearGradient id="a"><stop stop-color="#fff"/><stop offset="1" stop-color="#555"/></linearGradient><path fill="url(#a)" d="M0 0h3000v3333H0z"/></svg>',
  )
  const large = await sharp(photo)
    .resize(3000, 3333)
    .composite([{ input: shadow, blend: 'multiply' }])
    .jpeg()
    .toBuffer()
  const regions = await regionsOf(await upload(large))
  expect(regions).toHaveLength(6)
  expect(await answerTo(large, regions[1])).toBe('疑是地上霜')
})

test('the edge of a square page is no blank in its exercises', async () => {
  const exercises = await sharp(photo).extract({ left: 0, top: 0, width: 900, height: 560 }).png().toBuffer()
  const page = await sharp(exercises).extend({ bottom: 340, background: '#fff' }).png().toBuffer()
  const desk = { top: 50, left: 50, right: 50, bottom: 50, background: '#654' }
  const onDesk = await sharp(await sharp(page).extend(desk).png().toBuffer())
    .resize(700)
    .toBuffer()
  const regions = await regionsOf(await upload(onDesk))
  expect(regions.map(({ height }) => height < 100)).toEqual([true, true, true, true])
})

const sheet = [
  ['1.44+46=', '90'],
  ['2.4.77×2=', '9.54'],
  ['3.17÷5=', '3……2（写成小数是 3.4）'],
  ['4.3+(   )=8', '5'],
  ['5.(   )÷6=9', '54'],
  ['6.84-(35+29)=', '20'],
  ['7.7×□=56', '8'],
  ['8.1.25×8=', '10'],
  ['9.2x+5=17', 'x = 6'],
  ['10.8+6○15', undefined],
  ['11.长方形的长是8米，宽是6米，面积是多少？', undefined],
  ['12.965÷5=', '193'],
] as const

async function answersTo(name: string, exercises: string[], { title = '', font = 'Noto Sans CJK SC' } = {}) {
  const texts = exercises.map(
    (text, index) =>
      `<text xml:space="preserve" x="${60 + (index % 2) * 760}" y="${90 + (index >> 1) * 100}">${text}</text>`,
  )
  const svg = `<svg width="1500" height="700"><rect width="1500" height="700" fill="#fdfcf8"/><g font-size="34" font-family="${font}" transform="rotate(0.5)"><text x="60" y="40">${title}</text>${texts.join('')}</g></svg>`
  const page = await drawn(name, svg)
  const answers: unknown[] = []
  for (const region of await regionsOf(await upload(page))) answers.push(await answerTo(page, region))
  return answers
}

test(
  'a calculation is shown with the signs that were recognised',
  async () => {
    const svg = `<svg width="900" height="300"><rect width="900" height="300" fill="#f4f1ea"/><g font-size="54" font-family="Noto Serif, DejaVu Serif"><text x="80" y="100">3x + 5 = 20</text><text x="80" y="220">48 ÷ 6 − 7 =</text></g></svg>`
    const page = await drawn('signs', svg)
    const regions = await regionsOf(await upload(page))
    const questions = []
    for (const region of regions) questions.push((await solutionOf(page, region))?.questionBody)
    expect(questions).toEqual(['3x + 5 = 20', '48 ÷ 6 − 7 ='])
  },
  TIMEOUT_MS,
)

test(
  "exercises in columns get correct answers or none, and their numbers aren't part of the calculation",
  async () => {
    const exercises = sheet.map(([text]) => text)
    expect(await answersTo('columns', exercises)).toEqual(sheet.map(([, answer]) => answer))
  },
  TIMEOUT_MS,
)

test(
  'negative numbers, exponents and equations with decimals are solved',
  async () => {
    const power = (exponent: number) =>
      `<tspan font-size="21" dy="-12">${exponent}</tspan><tspan dy="12">\u200b</tspan>`
    const sums = ['-3-5=', `3${power(2)}+4=`, `2${power(4)}+1=`, `2${power(3)}-10=`, 'x+4.5=12.5', '-4x=20']
    const exercises = sums.map((sum, index) => `(${index + 1})${sum}`)
    expect(await answersTo('powers', exercises)).toEqual(['−8', '13', '17', '−2', 'x = 8', 'x = −5'])
  },
  TIMEOUT_MS,
)

test('a calculation that reads differently on the page has no answer', async () => {
  const drawing = (name: string) => readFileSync(join(import.meta.dirname, 'drawings', `${name}.jpg`))
  const { index, width, height } = (await regionsOf(await upload(drawing('columns'))))[9]
  const misread = sharp(drawing('blurred'))
    .extract({ left: 40, top: 210, width: 200, height: 60 })
    .resize({ width: width * 2, height: height * 2, fit: 'contain', background: '#fdfcf8' })
  expect(await solutionFor(await misread.jpeg().toBuffer(), index)).toBeUndefined()
})

test('digits whose thin strokes are missing on a blurred photo are no exponents', async () => {
  const texts = ['825-(13+29)=', '34+25=', '128+32=', '72-25='].map(
    (text, index) => `<text x="50" y="${70 + index * 90}">${text}</text>`,
  )
  const svg = `<svg width="700" height="420"><rect width="700" height="420" fill="#fdfcf8"/><filter id="a"><feGaussianBlur stdDeviation="1.4"/></filter><g filter="url(#a)" fill="#888" font-size="36" font-family="Noto Serif CJK SC">${texts.join('')}</g></svg>`
  const page = await drawn('blurred', svg)
  const answers: unknown[] = []
  for (const region of await regionsOf(await upload(page))) answers.push(await answerTo(page, region))
  expect(answers).toEqual(['783', '59', '160', '47'])
})

test('the "=" behind a small letter is no exponent', async () => {
  const svg =
    '<svg width="500" height="200"><rect width="500" height="200" fill="#e8eef2"/><text x="50" y="120" font-size="64" font-family="Liberation Serif">5x=12</text></svg>'
  expect((await solutionFor(await drawn('small-letter', svg)))?.answer).toBe('x = 2.4')
})

test('a minus that touches the circle before it on a blurred photo is read', async () => {
  const svg =
    '<svg width="400" height="120"><rect width="400" height="120" fill="#fbfaf6"/><filter id="a"><feGaussianBlur stdDeviation="1.8"/></filter><text x="50" y="75" filter="url(#a)" fill="#222" font-size="36" font-family="Noto Serif CJK SC">⑥−23+33=</text></svg>'
  expect((await solutionFor(await drawn('touching-minus', svg)))?.answer).toBe('10')
})

test('exercises are found and answered on a photo that lies on its side', async () => {
  for (const angle of [90, 270]) {
    const turned = await sharp(photo).rotate(angle).jpeg().toBuffer()
    const regions = await regionsOf(await upload(turned))
    expect(regions).toHaveLength(6)
    expect(await answerTo(turned, regions[3])).toBe('x = 6')
  }
})

test('an estimate gets no exact answer', async () => {
  const texts = ['422×7≈', '36+47='].map((text, index) => `<text x="50" y="${70 + index * 50}">${text}</text>`)
  const svg = `<svg width="400" height="160"><rect width="400" height="160" fill="#fdfcf8"/><g font-size="30" font-family="Liberation Sans">${texts.join('')}</g></svg>`
  const page = await drawn('estimate', svg)
  const answers: unknown[] = []
  for (const region of await regionsOf(await upload(page))) answers.push(await answerTo(page, region))
  expect(answers).toEqual([undefined, '83'])
})

test('a small "÷" that looks like "+" leads to no wrong answer', async () => {
  const texts = ['72÷5=', '63÷8=', '96÷4=', '45+9='].map(
    (text, index) => `<text x="50" y="${60 + index * 70}">${text}</text>`,
  )
  const svg = `<svg width="400" height="320"><rect width="400" height="320" fill="#fdfcf8"/><filter id="a"><feGaussianBlur stdDeviation="0.6"/></filter><g filter="url(#a)" fill="#333" font-size="24" font-family="Comic Neue">${texts.join('')}</g></svg>`
  const page = await drawn('small-division', svg)
  const answers: unknown[] = []
  for (const region of await regionsOf(await upload(page))) answers.push(await answerTo(page, region))
  expect(answers).toEqual([undefined, undefined, undefined, '54'])
})

test('a page that is upside down is read the right way up', async () => {
  const texts = ['x+6=9', '18+11=', '69-8='].map((text, index) => `<text x="50" y="${70 + index * 90}">${text}</text>`)
  const svg = `<svg width="700" height="420"><rect width="700" height="420" fill="#fdfcf8"/><g font-size="40" font-family="DejaVu Sans">${texts.join('')}</g></svg>`
  const page = await sharp(await drawn('reversible', svg))
    .rotate(180)
    .jpeg()
    .toBuffer()
  const regions = await regionsOf(await upload(page))
  const answers: unknown[] = []
  for (const region of regions) answers.push(await answerTo(page, region))
  expect(answers).toEqual(['x = 3', '29', '61'])
  expect(regions[0].top).toBeGreaterThan(300)
})

test('calculations that may be incomplete or misread have no answer', async () => {
  const columns = [
    ['9+6○14', '(125-45)÷8×12+', '2×4=', '25×4', '(3+8)×2', '12×5='],
    ['口算：', '-5+3='],
  ]
  const texts = columns.flatMap((lines, column) =>
    lines.map((text, index) => `<text x="${50 + column * 350}" y="${60 + index * 60}">${text}</text>`),
  )
  const svg = `<svg width="700" height="420"><rect width="700" height="420" fill="#fdfcf8"/><g font-size="28" font-family="Liberation Sans, Noto Sans CJK SC">${texts.join('')}<text x="-16" y="410">835÷7=</text></g></svg>`
  const page = await drawn('incomplete', svg)
  const answers: unknown[] = []
  for (const region of await regionsOf(await upload(page))) answers.push(await answerTo(page, region))
  expect(answers.filter(Boolean)).toEqual(['−2', '60'])
  const cutOff = sharp(page).extract({ left: 0, top: 365, width: 300, height: 55 })
  expect(await solutionFor(await cutOff.jpeg().toBuffer())).toBeUndefined()
})

test.each([
  ['rings', '①②③④⑤⑥', true],
  ['brackets', ['(1)', '(2)', '(3)', '(4)', '(5)', '(6)'], true],
  ['spaces', ['1  ', '2  ', '3  ', '4  ', '5  ', '6  '], false],
  ['strokes', ['1-', '2-', '3-', '4-', '5-', '6-'], false],
])(
  'exercise numbers with %s never become part of an answer',
  async (kind, numbers, areRecognised) => {
    const sums = ['680÷8=', '(2+8)×2=', '14+96=', '4.7×2=', '295-45=', '3×7=']
    const exercises = sums.map((sum, index) => numbers[index] + sum)
    const answers = await answersTo(kind, exercises)
    expect(answers).toEqual(
      ['85', '20', '110', '9.4', '250', '21'].map((answer) => (areRecognised ? answer : undefined)),
    )
  },
  TIMEOUT_MS,
)

test(
  "the title of exercises with circled numbers isn't an exercise",
  async () => {
    const title = '直接写出得数'
    const exercises = ['①680÷8=', '②14+96=', '③3×7=']
    for (const [name, font] of Object.entries({ title: 'Noto Sans CJK SC', 'serif-title': 'Noto Serif CJK SC' }))
      expect(await answersTo(name, exercises, { title, font })).toEqual(['85', '110', '21'])
  },
  TIMEOUT_MS,
)

test(
  'a single exercise is solved, but not if its number may belong to it',
  async () => {
    const answers = []
    for (const [name, ...lines] of [
      ['equation', '解方程：2x + 5 = 17'],
      ['heading', '口算：', '1.44+46='],
      ['decimal', '0.6×8='],
      ['verse', '床前明月光，______，'],
    ]) {
      const texts = lines.map((text, index) => `<text x="40" y="${80 + index * 90}">${text}</text>`)
      const svg = `<svg width="900" height="220"><rect width="900" height="220" fill="#f4f1ea"/><g font-size="54" font-family="Noto Sans CJK SC">${texts.join('')}</g></svg>`
      const fileUrl = await upload(await drawn(name, svg))
      const { data } = await pupil.request('dvq/open/souti', { fileUrl })
      answers.push(JSON.parse(data).data.questions[0]?.answer)
    }
    expect(answers).toEqual(['x = 6', undefined, '4.8', '疑是地上霜'])
  },
  TIMEOUT_MS,
)

test(
  'fractions are calculated, also behind a whole number',
  async () => {
    const fraction = (x: number, above: string, below: string) =>
      `<text x="${x}" y="58">${above}</text><text x="${x}" y="112">${below}</text><path d="M${x - 24} 68h48v4h-48z"/>`
    const svg = `<svg width="640" height="150"><rect width="640" height="150" fill="#f4f1ea"/><g font-size="44" text-anchor="middle" font-family="Noto Sans CJK SC"><text x="70" y="86">2</text>${fraction(112, '1', '3')}<text x="168" y="86">+</text>${fraction(222, '5', '6')}<text x="284" y="86">=</text></g></svg>`
    const page = await drawn('fractions', svg)
    const [region] = await regionsOf(await upload(page))
    expect(await solutionOf(page, region)).toMatchObject({ questionBody: '(2 + 1/3) + (5/6) =', answer: '19/6' })
  },
  TIMEOUT_MS,
)

test(
  'exercises are still answered after the next page was photographed',
  async () => {
    const page = readFileSync(join(import.meta.dirname, 'drawings', 'columns.jpg'))
    const [, region] = await regionsOf(await upload(page))
    await regionsOf(fileUrl)
    // Only the page shows that "2.4.77×2=" is exercise 2.
    expect(await answerTo(page, region)).toBe('9.54')
  },
  TIMEOUT_MS,
)

test('the tutor describes a picture, and drops the answer when a newer question is asked', async () => {
  const socket = backends.open('vaxi-api/dvq/gpt-websocket', pupil.token)
  socket.send({ file: fileUrl, type: '1', flage: 3, requestId: '' })
  socket.send({ str: '2x + 5 = 17', type: '1', flage: 1, requestId: '' })
  await vi.waitFor(() => expect(socket.frames.at(-1)).toBe('[DONE]'), TIMEOUT_MS)
  const parts = socket.frames.slice(0, -1).map(({ output }) => output.choices[0].message.content)
  expect(parts.join('')).toContain('x = 6')
  expect(parts.join('')).not.toContain('登鹳雀楼')
})

test(
  "many photos of one user don't delay those of others",
  async () => {
    const other = await backends.logIn(2)
    const finished: string[] = []
    const solvePhoto = async ({ request }: typeof pupil, name: string) => {
      await request('dvq/open/souti', { fileUrl })
      finished.push(name)
    }
    await Promise.all([...[1, 2, 3, 4].map((number) => solvePhoto(pupil, `many ${number}`)), solvePhoto(other, 'one')])
    expect(finished.indexOf('one')).toBeLessThan(2)
  },
  TIMEOUT_MS,
)

test(
  'a picture that takes minutes to recognise is given up, and the next one is processed',
  async () => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
    let response: object | undefined
    void pupil.request('dvq/open/qietu', { fileUrl }).then((result) => (response = result))
    while (!response) {
      vi.advanceTimersByTime(1000)
      await new Promise(setImmediate)
    }
    vi.useRealTimers()
    expect(response).toMatchObject({ msg: '图片无法识别' })
    const regions = await regionsOf(fileUrl)
    expect(regions).toHaveLength(6)
    const answers = []
    for (const region of regions) answers.push(await answerTo(photo, region))
    expect(answers).toEqual(['17', '疑是地上霜', '苹果', 'x = 6', '26米', '王之涣'])
  },
  TIMEOUT_MS,
)
