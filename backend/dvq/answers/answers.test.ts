import { afterAll, beforeAll, expect, test } from 'vitest'
import { openBackends } from '../../testing'
import { solve } from '.'

let town: ReturnType<typeof openBackends>
beforeAll(() => void (town = openBackends()))
afterAll(() => town.backend.close())

test.each([
  ['1. 3 X 4+5 = 2', '17'],
  ['(12.5 + 7.5) ÷ 4 − 1 =', '4'],
  ['0.1+0.2', '0.3'],
  ['-3+5', '2'],
  ['4.5÷ 9 二', '0.5'],
  ['7 x 8 一 6 =', '50'],
  ['3 X 4 D + 5 = ?', undefined],
  ['50 × 20% =', '10'],
  ['3.14 × 2²', '12.56'],
  ['2³ + 1', undefined],
  ['√16 + 9', undefined],
  ['3 + 5的和是多少', '8'],
  ['3 + 5的两倍是多少', undefined],
  ['2X+5=17', 'x = 6'],
  ['解方程：2(x − 3) = 10 − 2x', 'x = 4'],
  ['2. 床前明月光，下一句是什么？', '疑是地上霜'],
  ['黄河入海流的上一句', '白日依山尽'],
  ['《登鹳雀楼》的作者是谁？', '王之涣'],
  ['go 的过去式是什么', 'went'],
  ['苹果用英语怎么说？', 'apple'],
  ['5. 长 方形 的 长是8米,宽是5 米,周长是 多少米?', '26米'],
  // Other numbers make it another exercise.
  ['长方形的长是9米，宽是5米，周长是多少米？', undefined],
  ['10 ÷ 0', undefined],
  ['今天天气怎么样', undefined],
])('%s', (question, answer) => expect(solve(question)?.answer).toBe(answer))
