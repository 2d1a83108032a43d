import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { afterAll, beforeAll, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'

let town: ReturnType<typeof openBackends>
let pupil: Awaited<ReturnType<typeof town.logIn>>
let fileUrl = ''
beforeAll(async () => {
  town = openBackends()
  pupil = await town.logIn(12)
  const form = new FormData()
  form.append('file', new Blob([readFileSync(join(import.meta.dirname, 'exercises.test.jpg'))]), 'photo.jpg')
  fileUrl = (await pupil.ask('file/imageUploadUrl', form)).data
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

test('the tutor says what it sees on a picture, and drops an answer when something newer is asked', async () => {
  const line = town.open('vaxi-api/dvq/gpt-websocket', pupil.token)
  line.send({ file: fileUrl, type: '1', flage: 3, requestId: '' })
  line.send({ str: '2x + 5 = 17', type: '1', flage: 1, requestId: '' })
  await vi.waitFor(() => expect(line.frames.at(-1)).toBe('[DONE]'), READING)
  const said = line.frames.slice(0, -1).map(({ output }) => output.choices[0].message.content)
  expect(said.join('')).toContain('x = 6')
  expect(said.join('')).not.toContain('登鹳雀楼')
})
