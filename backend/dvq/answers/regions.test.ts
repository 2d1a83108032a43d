import { expect, test } from 'vitest'
import { exercisesOn } from './regions'

/** Returns the exercises on a page that aren't doubtful, without their numbers. A "|" in a row separates columns. */
function certainOn(...rows: string[]): string[] {
  const lines = rows.flatMap((texts, row) =>
    texts.split('|').map((text, column) => {
      const [start, top] = [20 + column * 400, 20 + row * 60]
      const placeOf = (index: number) => ({ left: start + index * 20, right: start + index * 20 + 20 })
      const characters = [...text].map((text, index) => ({ text, certainty: 1, ...placeOf(index) }))
      return {
        text,
        characters,
        row,
        left: start,
        right: characters.at(-1)!.right,
        top,
        bottom: top + 30,
        isCutOff: false,
      }
    }),
  )
  return exercisesOn({ lines, width: 1200, height: 1000 })
    .filter(({ isDoubtful }) => !isDoubtful)
    .map(({ question }) => question)
}

test('a calculation without a number is doubtful if others below its heading are numbered', () => {
  const plain = ['25+13=|40-8=|7×6=', '81÷9=|36+5=|60-24=']
  const numbered = ['◎95-15-7=|◎61-16-4=|1842-17-2=', '◎76-15-8=']
  expect(certainOn('直接写出得数', ...plain, '计算', ...numbered)).toEqual([
    ...['25+13=', '40-8=', '7×6=', '81÷9=', '36+5=', '60-24='],
    ...['95-15-7=', '61-16-4=', '76-15-8='],
  ])
})
