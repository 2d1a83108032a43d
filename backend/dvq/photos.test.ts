import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

let town: ReturnType<typeof openBackends>
let pupil: Awaited<ReturnType<typeof town.logIn>>
let fileUrl = ''
const photo = readFileSync(join(import.meta.dirname, 'exercises.test.jpg'))
async function upload(picture: Buffer): Promise<string> {
  const form = new FormData()
  form.append('file', new Blob([new Uint8Array(picture)]), 'photo.jpg')
  return (await pupil.ask('file/imageUploadUrl', form)).data
}
beforeAll(async () => {
  town = openBackends()
  pupil = await town.logIn(12)
  fileUrl = await upload(photo)
})
afterAll(() => town.backend.close())
const READING = 60_000

test('a photo of exercises is cut into them, from number to number', async () => {
  const { data } = await pupil.ask('dvq/open/qietu', { fileUrl })
  const { regions } = JSON.parse(data).Result
  expect(regions).toHaveLength(6)
  const [left, top, right, , , bottom] = regions[1].boundingBox.split(',').map(Number)
  expect([left, top, right, bottom].map((side) => Math.round(side / 20))).toEqual([3, 11, 26, 13])
  expect(await pupil.ask('dvq/open/qietu', { fileUrl: '/etc/passwd' })).toMatchObject({ msg: '图片不存在' })
})

test('a photo as large as phones take it, dark on one side, is cut and answered like a small one', async () => {
  const shadow = Buffer.from(
    '<svg width="3000" height="3333"><linearGradient id="a"><stop stop-color="#fff"/><stop offset="1" stop-color="#555"/></linearGradient><path fill="url(#a)" d="M0 0h3000v3333H0z"/></svg>',
  )
  const large = await sharp(photo)
    .resize(3000, 3333)
    .composite([{ input: shadow, blend: 'multiply' }])
    .jpeg()
    .toBuffer()
  const { data } = await pupil.ask('dvq/open/qietu', { fileUrl: await upload(large) })
  const { regions } = JSON.parse(data).Result
  expect(regions).toHaveLength(6)
  const [left, top, right, , , bottom] = regions[1].boundingBox.split(',').map(Number)
  expect([left, top, right, bottom].map((side) => Math.round(side / 67))).toEqual([3, 11, 26, 13])
  const [width, height] = [right - left, bottom - top]
  const exercise = sharp(large)
    .extract({ left, top, width, height })
    .resize(width * 2)
  const found = await pupil.ask('dvq/open/souti', { fileUrl: await upload(await exercise.jpeg().toBuffer()) })
  expect(JSON.parse(found.data).data.questions[0].answer).toBe('疑是地上霜')
})

test('the tutor says what it sees on a picture, and drops an answer when something newer is asked', async () => {
  const line = town.open('vaxi-api/dvq/gpt-websocket', pupil.token)
  line.send({ file: fileUrl, type: '1', flage: 3, requestId: '' })
  line.send({ str: '2x + 5 = 17', type: '1', flage: 1, requestId: '' })
  await vi.waitFor(() => expect(line.frames.at(-1)).toBe('[DONE]'), READING)
  const said = line.frames.slice(0, -1).map(({ output }) => output.choices[0].message.content)
  expect(said.join('')).toContain('x = 6')
  expect(said.join('')).not.toContain('登鹳雀楼')
})
