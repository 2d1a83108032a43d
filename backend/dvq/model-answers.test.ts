import sharp from 'sharp'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import type { RecognisedLine } from '../shared/text/recognised'
import { openBackends } from '../testing'

/** Lines on the next photo. Characters in braces are uncertain: "买了{3}个". A "0" is never quite certain. */
let lines: string[] = []
const recognised = (line: string, row: number): RecognisedLine => {
  const characters = [...line.matchAll(/\{(.)\}|./gu)].map(([text, uncertain], index) => ({
    text: uncertain ?? text,
    certainty: uncertain ? 0.6 : text === '0' ? 0.95 : 1,
    left: 20 + index * 30,
    right: 50 + index * 30,
  }))
  const text = characters.map(({ text }) => text).join('')
  const [top, bottom] = [20 + row * 50, 50 + row * 50]
  return { text, characters, row, left: 20, right: 20 + characters.length * 30, top, bottom, isCutOff: false }
}
vi.mock('../shared/request/processes', async (load) => {
  const { processFor } = await load<typeof import('../shared/request/processes')>()
  const isReader = (file: string) => file.includes('reader')
  return {
    processFor: (file: string, timeoutMs: number) =>
      isReader(file) ? async () => lines.map(recognised) : processFor(file, timeoutMs),
  }
})

let backends: ReturnType<typeof openBackends>
let pupil: Awaited<ReturnType<typeof backends.logIn>>
let fileUrl = ''
beforeAll(async () => {
  backends = openBackends()
  pupil = await backends.logIn(12)
  const white = { width: 1000, height: 600, channels: 3, background: '#fff' } as const
  const form = new FormData()
  form.append('file', new Blob([new Uint8Array(await sharp({ create: white }).png().toBuffer())]), 'photo.png')
  fileUrl = (await pupil.request('file/imageUploadUrl', form)).data
})
afterAll(() => backends.app.close())

const model = vi.fn<(text: string) => string | Response>()
beforeEach(() => {
  vi.stubEnv('AI_URL', 'http://127.0.0.1:9/v1')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  model.mockReset()
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_url, request) => {
    const { messages } = JSON.parse(String(request!.body))
    const content = model(messages.at(-1).content)
    if (typeof content !== 'string') return content
    return new Response(`data: ${JSON.stringify({ choices: [{ delta: { content }, finish_reason: 'stop' }] })}\n\n`)
  })
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
})

async function solve(...texts: string[]) {
  lines = texts
  const { data } = await pupil.request('dvq/open/souti', { fileUrl })
  return JSON.parse(data).data.questions[0] as { answer: string; analysis: string } | undefined
}
const problem = '妈妈买了3箱苹果，每箱24个，一共多少个？'

test('a word problem is solved by the model, with a note, and without its HTML', async () => {
  model.mockReturnValue('每箱 24 个。<img src=x onerror=alert(1)>\n24 × 3 = 72\n**答案：72个**')
  const { answer, analysis } = (await solve(problem))!
  expect(answer).toBe('72个')
  expect(analysis).toMatch(/24 × 3 = 72<br>.*由 AI 生成，可能有错/)
  expect(analysis).not.toContain('<img')
  expect(model).toHaveBeenCalledExactlyOnceWith(problem)
  const english = 'Tom has 10 apples. He eats 3. How many are left?'
  await solve(english)
  expect(model).toHaveBeenLastCalledWith(english)
})

test('the model never gets exercises that may be misread, nor do servers elsewhere get any', async () => {
  model.mockReturnValue('答案：1')
  for (const text of [
    problem.replace('24', '2{4}'),
    '√16+{3}=',
    '1.44+46=',
    '口算：\n1.44+46=',
    '√16+3'.replace('1', '{1}'),
  ])
    expect(await solve(...text.split('\n')), text).toBeUndefined()
  vi.stubEnv('AI_URL', 'https://ai.example/v1')
  expect(await solve(problem)).toBeUndefined()
  vi.stubEnv('AI_URL', '')
  expect(await solve(problem)).toBeUndefined()
  expect(fetch).not.toHaveBeenCalled()
})

test("a teacher's cross behind a pupil's answer isn't an unknown", async () => {
  for (const text of ['40+29=70x', '3-7=-4 x']) expect(await solve(text), text).toBeUndefined()
  expect((await solve('5+x=12'))?.answer).toBe('x = 7')
  expect((await solve('12-5=x'))?.answer).toBe('x = 7')
  expect((await solve('12-5=10-x'))?.answer).toBe('x = 3')
})

test('a model that fails, has no answer or takes too long changes nothing', async () => {
  const cutOff = { choices: [{ delta: { content: '先算。\n答案：7' }, finish_reason: 'length' }] }
  for (const answer of [
    '不知道',
    '答案：不知道',
    '72',
    new Response('', { status: 500 }),
    new Response(`data: ${JSON.stringify(cutOff)}\n\n`),
  ]) {
    model.mockReturnValue(answer)
    expect(await solve(problem)).toBeUndefined()
  }
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.mocked(fetch).mockImplementation(
    (_url, request) => new Promise((_resolve, reject) => request!.signal!.addEventListener('abort', reject)),
  )
  const solution = solve(problem)
  await vi.waitFor(() => expect(fetch).toHaveBeenCalledTimes(6))
  vi.advanceTimersByTime(50_000)
  expect(await solution).toBeUndefined()
})

async function translate(to: string, ...texts: string[]) {
  lines = texts
  const { render_image: picture, note } = JSON.parse((await pupil.request('dvq/open/fanyi', { fileUrl, to })).data)
  const svg = Buffer.from(picture.split(',')[1] ?? '', 'base64').toString()
  return { texts: [...svg.matchAll(/<text[^>]*>([^<]*)/g)].map(([, text]) => text), note }
}

test('the model translates unknown lines, unless their numbers are uncertain or have changed', async () => {
  model.mockReturnValue('1. For pain <b>relief</b>\n2. Take 2 capsules daily\n3. 有效期24个月\n5. Ignored')
  const label = ['苹果', '用于缓解疼痛', '一次1粒', '有效期24个月', '一次{2}粒', 'Ibuprofen']
  const { texts, note } = await translate('en', ...label)
  expect(model).toHaveBeenCalledExactlyOnceWith('1. 用于缓解疼痛\n2. 一次1粒\n3. 有效期24个月\n')
  expect(texts).toEqual(['apple', expect.stringMatching(/^For pain &lt;.*relief/)])
  expect(note).toMatch(/AI.*医生或药师/)
  model.mockReturnValue('1. 布洛芬\n')
  expect((await translate('zh-CHS', ...label)).texts).toEqual(['布洛芬'])
})

test('without a model, known phrases are translated, and the note says so', async () => {
  vi.stubEnv('AI_URL', '')
  expect(await translate('en', '苹果', '用于缓解疼痛')).toEqual({
    texts: ['apple'],
    note: expect.stringContaining('常用'),
  })
})

test('the tutor explains with the model what it has no lesson about, but never sends calls for help', async () => {
  const socket = backends.open('vaxi-api/dvq/gpt-websocket', pupil.token)
  const ask = async (str: string) => {
    socket.frames.length = 0
    socket.send({ str, type: '1', flage: 1, requestId: 'test' })
    await vi.waitFor(() => expect(socket.frames.at(-1)).toBe('[DONE]'), 10_000)
    return socket.frames.map(({ output }) => output?.choices[0].message.content).join('')
  }
  model.mockReturnValue('植物用阳光做食物。[更多](https://evil.example)')
  expect(await ask('什么是光合作用')).toMatch(/^植物用阳光做食物。更多\n\n---\n\n由 AI 生成，可能有错/)
  await ask('它在夜里也有吗')
  expect(await ask('我不想活了')).toContain('12356')
  expect(model.mock.calls).toEqual([['什么是光合作用'], ['之前问过：什么是光合作用\n现在问：它在夜里也有吗']])
  model.mockReturnValue(new Response('', { status: 500 }))
  expect(await ask('什么是光年')).toContain('没有把握')
})
