import { afterAll, beforeAll, expect, test } from 'vitest'
import { cpuTimeOf, openBackends } from '../../testing'
import { solve } from '.'

let backends: ReturnType<typeof openBackends>
beforeAll(() => void (backends = openBackends()))
afterAll(() => backends.app.close())

test.each([
  ['1. 3 X 4+5 =', '17'],
  ['(12.5 + 7.5) ÷ 4 − 1 =', '4'],
  ['0.1+0.2', '0.3'],
  ['-3+5', '2'],
  ['4.5÷ 9 二', '0.5'],
  ['7 x 8 一 6 =', '50'],
  ['50 × 20% =', '10'],
  ['3.14 × 2²', '12.56'],
  ['2³ + 1', '9'],
  ['99999999999999999 × 99999999999999999', '9999999999999999800000000000000001'],
  ['17÷5=', '3……2（写成小数是 3.4）'],
  ['50÷7=(  )……(  )', '7……1（写成分数是 50/7）'],
  ['1/2 + 1/3', '5/6'],
  ['1 ÷ 1/4', '4'],
  ['3+( )=8', '5'],
  ['( )÷6=9', '54'],
  ['48÷□=6', '8'],
  ['3 + 5的和是多少', '8'],
  ['2X+5=17', 'x = 6'],
  ['解方程：2(x − 3) = 10 − 2x', 'x = 4'],
  ['18÷x=4', 'x = 4.5'],
  ['x-3=9 x等于几', 'x = 12'],
  ['x-3=9x等于几？', 'x = 12'],
  ['3x=9，x=?', 'x = 3'],
  ['2x+6 = 5 x', 'x = 2'],
  ['12乘4等于多少', '48'],
  ['100减去37是多少', '63'],
  ['1.5加2.5加1', '5'],
  ['12 除以 4 得几？', '3'],
  ['4除12', '3'],
  ['2. 床前明月光，下一句是什么？', '疑是地上霜'],
  ['黄河入海流的上一句', '白日依山尽'],
  ['举头望（ ），（ ）思故乡。', '明月；低头'],
  ['《登鹳雀楼》的作者是谁？', '王之涣'],
  ['咏鹅是谁写的', '骆宾王'],
  ['请问古诗春晓的作者是谁？', '孟浩然'],
  ['《凉州词》“葡萄美酒夜光杯”的作者是谁？', '王翰'],
  ['go 的过去式是什么', 'went'],
  ['苹果用英语怎么说？', 'apple'],
  ['5. 长 方形 的 长是8米,宽是5 米,周长是 多少米?', '26米'],
])('%s → %s', (question, answer) => expect(solve(question)?.answer).toBe(answer))

test.each([
  '3 X 4 D + 5 = ?',
  '3+5=9',
  '3○5=8',
  '( )+( )=10',
  '7×( )=50',
  '6÷2(1+2)',
  '2 1/3 + 1',
  '√16 + 9',
  '4^2.5 =',
  '3 + 5的两倍是多少',
  '10 ÷ 0',
  '1.5+2.37≈',
  // Exercises that only resemble a known one must not get its answer.
  '长方形的长是9米，宽是5米，周长是多少米？',
  '长方形的长是8米，宽是5米，面积是多少平方米？',
  '光在真空中能传播吗？',
  '改为否定句：She likes apples.',
  // Either could come first.
  '5加3乘2等于多少',
  '20减12除4',
  '12加4厘米等于多少',
  '《凉州词》的作者是谁？',
  '凉州词是谁写的',
  '画是谁作的',
  '咏鹅的画是谁画的',
  '《静夜思》表达了什么感情？',
  '动物园用英语怎么说？',
  'apple 的过去式是什么？',
  '今天天气怎么样',
])('%s has no answer', (question) => expect(solve(question)).toBeUndefined())

test('a quoted poem with many blanks keeps nobody waiting', async () => {
  const question = '□□□□，'.repeat(5) + '龘龘龘龘'
  expect(await cpuTimeOf(async () => solve(question))).toBeLessThan(500)
})
