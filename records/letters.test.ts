import { expect, test } from 'vitest'
import { letterOf } from './letters'

test('names are listed under the first letter of their pronunciation', () => {
  const names = { 阿坝: 'A', 北京: 'B', 重庆: 'C', 日照: 'R', 上海: 'S', 厦门: 'X', 郑州: 'Z', tea: 'T', '8号': '#' }
  expect(Object.fromEntries(Object.keys(names).map((name) => [name, letterOf(name)]))).toEqual(names)
})
