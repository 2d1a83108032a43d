/*
 * Checks the medical advisor in two ways: by calling `advise` directly for the choice between
 * guides, doctors and the fallback answer, and through the websocket for reading a lab report and
 * for the order of the frames.
 */
import { join } from 'node:path'
import sharp from 'sharp'
import { afterAll, expect, test } from 'vitest'
import { openBackends } from '../testing'
import { advise } from './advice'

const backends = openBackends()
afterAll(() => backends.app.close())

/**
 * `advise` returns a bare string if it recommends nobody. Wrapping it lets the tests read `text`
 * and `then` in both cases.
 */
const ask = (question: string, attachments = {}) => {
  const answer = advise(question, attachments)
  return typeof answer === 'string' ? { text: answer, then: undefined } : answer
}

test('every answer of the medical advisor begins with the emergency number', () => {
  const answers = ['推荐医生', '颈椎病看什么科？', '血糖高，还能吃水果吗？', '量子力学是什么'].map((question) =>
    ask(question),
  )
  answers.push(ask('', { img: '/uploads/x.jpg' }), ask('', { file: '/uploads/x.pdf' }))
  for (const { text } of answers) expect(text.split('\n')[0]).toContain('120')
})

test("the medical advisor answers with guides, recommends doctors, and says what it can't answer", () => {
  // Pairs each question with words that only the fitting guide should give. The number 120 is a
  // pulse in one question and the emergency number in others, so matching the digits alone would
  // choose wrongly.
  const guides = [
    ['血糖高，还能吃水果吗？', '放在两餐之间'],
    ['心慌挂什么科', '心血管内科'],
    ['我发烧39度，吃什么药', '按说明书的量'],
    ['手术后伤口有点红，要不要换药', '联系做手术的科室'],
    ['心率120怎么办', '先安静坐五分钟'],
    ['什么时候该打120', '不要先挂断'],
    ['打了120之后做什么', '不要先挂断'],
    ['120是什么电话', '急救电话'],
    // The user already has a doctor, and needs the warning.
    ['医生给我开了头孢，今晚能喝点酒吗', '先不要吃头孢'],
    ['胃不好怎么办', '三餐定时'],
    ['睡不好', '固定起床时间'],
    ['谢谢医生', '随时告诉我'],
  ]
  // The question is passed along as the message, to show which pair has failed.
  for (const [question, part] of guides) expect(ask(question).text, question).toContain(part)
  // The bare name of a department is enough to get its doctors.
  expect(ask('神经内科').then).toMatchObject({ data: { map: { str: '神经内科' } } })
  expect(ask('我想让医生给我开药').then).toMatchObject({ data: { list: [{}, {}, {}] } })
  const { then } = ask('我有高血压请帮我推荐医生')
  const { map, list } = (then as { data: { map: { str: string }; list: { zvraKeshiDTO: unknown }[] } }).data
  expect(map.str).toBe('高血压')
  expect(list.every(({ zvraKeshiDTO }) => JSON.stringify(zvraKeshiDTO).includes('高血压'))).toBe(true)
  expect(ask('量子力学是什么').text).toContain('没有找到可靠的内容')
  expect(ask('', { img: '/uploads/x.jpg' }).text).toContain('看不懂图片')
})

test('questions for Chinese medicine get its doctors, unless they name an illness or a guide answers them', () => {
  // Gives the name that the doctors were chosen for: empty if they were chosen without one,
  // undefined if nobody is recommended.
  const recommended = (question: string) => (ask(question).then?.data as { map: { str: string } } | undefined)?.map.str
  for (const question of ['中医', '找中医', '推荐中医', '中医大夫', '附近有没有好的老中医？']) {
    expect(recommended(question), question).toBe('中医科')
    expect(ask(question).text, question).toContain('您可以问问擅长**中医科**的医生')
  }
  // The illness takes precedence over the wish for Chinese medicine.
  expect(recommended('痛经找中医')).toBe('痛经')
  expect(ask('孩子发烧看中医行吗').text).toContain('三个月以下的宝宝')
  expect(recommended('孩子发烧看中医行吗')).toBeUndefined()
  // In the first question, 中医 only arises where 其中 meets 医保. The others name a serious illness or
  // a drug, for which a general referral to Chinese medicine would be the wrong answer.
  for (const question of ['其中医保能报多少', '肺癌看中医还是化疗', '中医让我停胰岛素', '心梗后找中医'])
    expect(ask(question).text, question).toContain('没有找到可靠的内容')
})

test('the medical advisor shows values outside their range on a lab report, and leaves out unclear ones', async () => {
  const me = await backends.logIn(2)
  // Hides the first digit of the platelets, which are 231.
  const smear = {
    input: { create: { width: 18, height: 20, channels: 3, background: '#777' } },
    left: 494,
    top: 384,
  } as const
  const photo = await sharp(join(import.meta.dirname, 'lab-report.test.jpg'))
    .composite([smear])
    .png()
    .toBuffer()
  // The socket takes the address of an uploaded picture, so the photo goes through the upload
  // route first.
  const form = new FormData()
  form.append('paper', '1')
  form.append('file', new Blob([new Uint8Array(photo)]), 'report.png')
  const { data: img } = await me.request('file/imageUploadUrl', form)
  const socket = backends.open('vaxi-api/gpt-websocket', me.token)
  socket.send({ img, type: '1', flage: 3, requestId: '' })
  // Reading the photo takes far longer than a text answer, hence the long limit here and for the
  // whole test.
  await expect.poll(() => socket.frames.at(-1), { timeout: 60_000 }).toBe('[DONE]')
  // The text arrives in pieces. Frames without `output`, such as the final "[DONE]", add nothing.
  const text = socket.frames.map(({ output }) => output?.choices[0].message.content ?? '').join('')
  // Collects what follows "- " at the start of a line, so the list must hold exactly these values
  // in this order; one too many would fail as well.
  expect(text.match(/(?<=^- ).*/gm)).toEqual([
    '**白细胞计数 WBC**：11.2（参考范围 3.5-9.5）',
    '**血红蛋白 HGB**：118（参考范围 130-175）',
    '**中性粒细胞百分比 NEUT%**：78.6（参考范围 40-75）',
    '**C反应蛋白 CRP**：23.5（参考范围 0-10）',
    '**总胆固醇 TC**：5.92（参考范围 <5.18）',
  ])
  // A pen stroke covers the red blood cells, and the result for hepatitis B is a word.
  expect(text).toContain('有 3 项没看清，或结果是文字')
  expect(text).toContain('对照纸质报告')
}, 60_000)

test('the medical advisor is free and continues the same conversation', async () => {
  const { token } = await backends.logIn(2)
  const socket = backends.open('vaxi-api/gpt-websocket', token)
  socket.send({ str: '推荐医生', type: '1', flage: 1, requestId: '7' })
  await expect.poll(() => socket.frames.at(-1), { timeout: 5000 }).toBe('[DONE]')
  expect(socket.frames[0].output.requestId).toBe('7')
  // The doctors come in a frame of their own after the text, right before the end mark.
  expect(socket.frames.at(-2)).toMatchObject({ code: 0, data: { list: expect.any(Array) } })
})
