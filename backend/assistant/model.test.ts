import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { openBackends } from '../testing'
import { isLocal } from '../shared/request/local-address'

const backends = openBackends()
const ASK_AGAIN = '（回答中断了，请再问一次。）'

/** Requests to the server of the language model. */
const requests: { body: string; headers: IncomingMessage['headers']; isClosed: boolean }[] = []
let respond: (response: ServerResponse) => unknown
const server = createServer((request, response) => void receive(request, response))
async function receive(request: IncomingMessage, response: ServerResponse) {
  const entry = { body: '', headers: request.headers, isClosed: false }
  requests.push(entry)
  response.on('close', () => (entry.isClosed = true))
  for await (const part of request.setEncoding('utf8')) entry.body += part
  respond(response)
}
const writeChoice = (response: ServerResponse, choice: object) =>
  void response.write(`data: ${JSON.stringify({ choices: [choice] })}\n\n`)
const write = (response: ServerResponse, ...pieces: string[]) => {
  for (const content of pieces) writeChoice(response, { delta: { content } })
}
const answerWith =
  (...pieces: string[]) =>
  (response: ServerResponse) => {
    write(response, ...pieces)
    response.end('data: [DONE]\n\n')
  }

const url = () => `http://127.0.0.1:${(server.address() as AddressInfo).port}/v1`
beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve))
  return () => server.close()
})
beforeEach(() => {
  vi.stubEnv('AI_URL', url())
  vi.stubEnv('AI_MODEL', 'test')
  vi.spyOn(console, 'error').mockImplementation(() => {})
  requests.length = 0
})
afterEach(() => {
  vi.unstubAllEnvs()
  vi.restoreAllMocks()
  vi.useRealTimers()
})

async function openAssistant(userNumber: number, path = 'vj') {
  const user = await backends.logIn(userNumber)
  const socket = backends.open(`vaxi-api/${path}/gpt-websocket`, user.token)
  const text = () => socket.frames.map((frame) => frame.output?.choices[0].message.content ?? '').join('')
  const send = (str: string) => {
    socket.frames.length = 0
    socket.send({ str, sessionId: `test ${userNumber} ${path}` })
  }
  async function ask(str: string) {
    send(str)
    await vi.waitFor(() => expect(socket.frames.at(-1)).toBe('[DONE]'), 15_000)
    return text()
  }
  return { ...user, ask, send, text, frames: socket.frames, stop: () => socket.send({ stop: 'stop' }) }
}

test('the model answers with the last turns, and only with links to known pages', async () => {
  const { ask } = await openAssistant(1)
  respond = answerWith(
    '<thi',
    'nk>[secret](https://a.example)</think>先看',
    '**订单**，在[我的钱包](/pages/user/mo',
    'ney)里，或[这里](https://evil.example)、https://evil.example、www.evil.example、<img src=x>。',
  )
  const answer = await ask('钱怎么提现')
  expect(answer).toContain('先看**订单**，在[我的钱包](/pages/user/money)里，或这里、')
  expect(answer).not.toMatch(/secret|\]\(http|:\/\/evil|www\.evil|<img/)
  expect(answer).toMatch(/AI.*120.*110[^\n]*$/)

  await ask('还要多久')
  const { model, stream, messages } = JSON.parse(requests[1].body)
  expect({ model, stream }).toEqual({ model: 'test', stream: true })
  expect(messages.map(({ role }: { role: string }) => role)).toEqual(['system', 'user', 'assistant', 'user'])
  expect(messages.at(-1).content).toBe('还要多久')
})

test('the model gets no names of users', async () => {
  const { ask } = await openAssistant(7)
  respond = answerWith('好的。')
  const greeting = await ask('你好')
  await ask('冰箱有臭味')
  expect(requests[0].body).not.toContain(greeting.split('，')[0])
})

test('long notes of the model for itself and long texts without punctuation do no harm', async () => {
  const { ask } = await openAssistant(7)
  respond = async (response) => {
    write(response, `<think>${'嗯，'.repeat(8000)}</think>`)
    for (let count = 0; count < 300; count++) {
      write(response, '啊'.repeat(30))
      await new Promise((resolve) => setTimeout(resolve, 1))
    }
    response.end('data: [DONE]\n\n')
  }
  expect(await ask('写一个长长的啊')).toMatch(/^啊{9000}\n/)
})

test('the prompt names each page once, and only contains the last 2,000 characters of the conversation', async () => {
  const { ask } = await openAssistant(9)
  const [question, answer] = ['问'.repeat(400), '答'.repeat(500)]
  respond = answerWith(answer)
  for (const number of [1, 2, 3, 4]) await ask(number + question)
  const { messages } = JSON.parse(requests[3].body) as { messages: { role: string; content: string }[] }
  const [system, ...conversation] = messages.map(({ content }) => content)
  expect(conversation).toEqual([`3${question}`, answer, `4${question}`])
  const pages = system.match(/\(\/[^)]+\)/g)!
  expect(pages.length).toBeGreaterThan(20)
  expect(pages).toEqual([...new Set(pages)])
})

test('an answer that the server cuts off says so', async () => {
  const { ask } = await openAssistant(10)
  respond = (response) => {
    write(response, '第一步，打开[我的钱包](/pages/us')
    writeChoice(response, { delta: {}, finish_reason: 'length' })
    response.end('data: [DONE]\n\n')
  }
  expect(await ask('写一本小说')).toMatch(/^第一步，\n\n（回答太长.*问得小一点.*\n\n---\n\n由 AI/)
})

test('people in need are answered without the model, and what they wrote is never sent', async () => {
  const { ask } = await openAssistant(2)
  respond = answerWith('好的')
  expect(await ask('我不想活了')).toContain('12356')
  expect(requests).toEqual([])
  await ask('冰箱有臭味')
  expect(requests[0].body).not.toContain('不想活')
})

test('if the model fails before the first word, the user gets the answer without it', async () => {
  const { ask } = await openAssistant(3)
  const failures: (typeof respond)[] = [
    (response) => response.writeHead(500).end(),
    (response) => response.writeHead(307, { location: 'http://127.0.0.1:1/' }).end(),
    (response) => response.end('data: {"error":{"message":"overloaded"}}\n\n'),
    (response) => response.destroy(),
    answerWith('<think>…</think>'),
  ]
  for (const failure of failures) {
    respond = failure
    expect(await ask('冰箱有臭味')).toContain('从三个地方找原因')
  }
})

test('a silent model is given up after 90 s', async () => {
  const { send, text } = await openAssistant(4)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  respond = () => {}
  send('冰箱有臭味')
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  await vi.advanceTimersByTimeAsync(89_000)
  expect(text()).toBe('')
  await vi.advanceTimersByTimeAsync(2000)
  await vi.waitFor(() => expect(text()).not.toBe(''))
})

test('a model can think for a long time, and the app gets a frame each minute', async () => {
  const { send, text, frames } = await openAssistant(11)
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval'] })
  const passed = async (ms: number) => {
    await vi.advanceTimersByTimeAsync(ms)
    // Lets the server's data arrive.
    await new Promise((resolve) => setImmediate(() => setImmediate(resolve)))
  }
  let model!: ServerResponse
  respond = (response) => (model = response)
  send('冰箱有臭味')
  await vi.waitFor(() => expect(model).toBeDefined())
  for (const field of ['reasoning_content', 'reasoning', 'content', 'content']) {
    writeChoice(model, { delta: { [field]: field === 'content' ? '<think>' : '嗯' } })
    await passed(80_000)
  }
  expect(frames).toEqual([{}, {}, {}, {}, {}])
  write(model, '</think>先断电。')
  model.end('data: [DONE]\n\n')
  await vi.waitFor(async () => {
    await passed(100)
    expect(frames.at(-1)).toBe('[DONE]')
  })
  expect(text()).toContain('先断电。')
  await passed(120_000)
  expect(frames.at(-1)).toBe('[DONE]')
})

test('an interrupted answer says so, and the question can be repeated for free', async () => {
  const { ask, request } = await openAssistant(17, 'vqapp')
  const left = async () => (await request('vqapp/member/searchAiNum')).data
  const before = await left()
  respond = (response) => {
    write(response, '先把冰箱清空，')
    setTimeout(() => response.destroy(), 50)
  }
  const answer = await ask('冰箱有臭味')
  expect(answer).toMatch(/^先把冰箱清空，/)
  expect(answer.endsWith(ASK_AGAIN)).toBe(true)
  respond = answerWith('先断电。')
  expect(await ask('冰箱有臭味')).toContain('先断电。')
  expect(await left()).toBe(before - 1)
  respond = (response) => response.writeHead(500).end()
  expect(await ask('世界上最高的山')).toContain('没有把握')
  expect(await left()).toBe(before - 1)
})

test('"stop" and a new question end the request to the model', async () => {
  const { send, stop, text } = await openAssistant(5)
  respond = (response) => write(response, '第一步，')
  for (const end of [stop, () => send('换个问题')]) {
    requests.length = 0
    send('怎么修水龙头')
    await vi.waitFor(() => expect(text()).toContain('第一步'))
    end()
    await vi.waitFor(() => expect(requests[0].isClosed).toBe(true))
  }
  stop()
})

test('a server outside the local network gets nothing before the user agrees', async () => {
  const { ask, request } = await openAssistant(18, 'vqapp')
  const left = async () => (await request('vqapp/member/searchAiNum')).data
  const before = await left()
  vi.stubEnv('AI_URL', 'https://ai.example/v1')
  vi.stubEnv('AI_KEY', 'key')
  const send = vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(
      async () => new Response('data: {"choices":[{"delta":{"content":"珠穆朗玛峰。"}}]}\n\ndata: [DONE]\n\n'),
    )
  expect(await ask('世界上最高的山')).toMatch(/ai\.example.*“同意”/s)
  expect(await ask('冰箱有臭味')).toContain('从三个地方找原因')
  expect(send).not.toHaveBeenCalled()
  expect(await left()).toBe(before - 1)

  expect(await ask('同意')).toContain('珠穆朗玛峰')
  const [address, { body, headers }] = send.mock.calls[0] as [string, { body: string; headers: object }]
  expect(address).toBe('https://ai.example/v1/chat/completions')
  expect(headers).toMatchObject({ authorization: 'Bearer key' })
  expect(JSON.parse(body).messages.at(-1).content).toBe('世界上最高的山')
  expect(await left()).toBe(before - 2)

  expect(await ask('撤回同意')).toContain('不再发送到 **ai.example**')
  await ask('世界上最长的河')
  expect(send).toHaveBeenCalledOnce()
})

test('small talk and the withdrawal of the consent are free, also without questions left', async () => {
  const { ask, request } = await openAssistant(20, 'vqapp')
  const mayAsk = async (content: string) => (await request('vqapp/member/searchAiNum', { content })).code === 0
  vi.stubEnv('AI_URL', 'https://ai.example/v1')
  vi.spyOn(globalThis, 'fetch').mockImplementation(
    async () => new Response('data: {"choices":[{"delta":{"content":"好。"}}]}\n\ndata: [DONE]\n\n'),
  )
  await ask('世界上最高的山')
  for (const unclear of ['好的，谢谢', '可以']) expect(await ask(unclear)).toContain('请回复“同意”')
  expect(fetch).not.toHaveBeenCalled()
  for (const question of ['好的，我同意', '谢谢', '世界上最长的河', '你好', '世界上最深的湖'])
    expect((await mayAsk(question)) && (await ask(question))).toBeTruthy()
  expect(fetch).toHaveBeenCalledTimes(3)
  expect(await Promise.all(['世界上最大的岛', '谢谢', '撤回同意'].map(mayAsk))).toEqual([false, true, true])
  expect(await ask('撤回同意')).toContain('不再发送')
})

test('users who go on asking without agreeing are not asked again', async () => {
  const { ask } = await openAssistant(8)
  vi.stubEnv('AI_URL', 'https://ai.example/v1')
  expect(await ask('世界上最高的山')).toContain('“同意”')
  for (let count = 0; count < 5; count++) await ask('谢谢')
  expect(await ask('冰箱有臭味')).toContain('从三个地方找原因')
})

test('users without a quota can only ask the model a limited number of questions a day', async () => {
  const { send, text, ask } = await openAssistant(6)
  respond = answerWith('好的。')
  for (let count = 0; count < 50; count++) {
    send('冰箱有臭味')
    await vi.waitFor(() => expect(text()).toContain('好的'))
  }
  expect(await ask('冰箱有臭味')).toContain('从三个地方找原因')
  expect(requests).toHaveLength(50)
})

test.each([
  ['http://localhost:8000', true],
  ['http://127.0.0.1/v1', true],
  ['http://192.168.1.20', true],
  ['http://172.31.0.1', true],
  ['http://[::1]:8000', true],
  ['http://[fd12::1]', true],
  ['http://[::ffff:10.0.0.1]', true],
  ['http://127.0.0.1.example.com', false],
  ['http://127.0.0.1@example.com', false],
  ['http://localhost.example.com', false],
  ['http://172.32.0.1', false],
  ['http://[2001:db8::1]', false],
  ['http://[::ffff:8.8.8.8]', false],
])('%s is on the local network: %s', (url, expected) => expect(isLocal(url)).toBe(expected))

test('voice questions are recognised by a local server, or the user is asked to type', async () => {
  const { token } = await backends.logIn(1)
  // Eleven minutes, longer than the app records.
  const recording = new Uint8Array(4_000_000)
  recording.set([0x49, 0x44, 0x33])
  const upload = async (path: string) => {
    const body = new FormData()
    body.append('file', new File([recording], 'voice.mp3'))
    return (
      await backends.app.fetch(
        new Request(`http://test/vaxi-api/${path}`, { method: 'POST', headers: { token }, body }),
      )
    ).json()
  }
  const missing = { code: 500, msg: '这里没有连接语音识别，请打字提问' }
  expect(await upload('vqapp/voiceToText')).toMatchObject(missing)
  vi.stubEnv('SPEECH_URL', 'https://speech.example/v1')
  expect(await upload('file/voiceToText')).toMatchObject(missing)
  vi.stubEnv('SPEECH_URL', url())
  respond = (response) => response.end(JSON.stringify({ text: ' 冰箱有臭味怎么办 ' }))
  for (const path of ['vqapp/voiceToText', 'file/voiceToText'])
    expect(await upload(path)).toMatchObject({ code: 0, msg: '冰箱有臭味怎么办' })
  respond = (response) => response.writeHead(500).end()
  expect(await upload('vqapp/voiceToText')).toMatchObject({ code: 500, msg: expect.stringContaining('请打字提问') })
})
