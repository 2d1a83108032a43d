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

test('each section is numbered on its own, and a number can belong to a whole row', () => {
  const plain = ['25+13=|40-8=|7×6=', '81÷9=|36+5=|60-24=']
  const answered = ['25+13=', '40-8=', '7×6=', '81÷9=', '36+5=', '60-24=']
  const numbered = ['1.55+40=', '2.16×7=', '3.48-9=']
  expect(certainOn('口算', ...plain, '计算', ...numbered)).toEqual([...answered, '55+40=', '16×7=', '48-9='])
  const rows = [...plain, '17+6=|42-7=|6×9='].map((row, index) => `(${index + 1})${row}`)
  expect(certainOn(...rows)).toEqual([...answered, '17+6=', '42-7=', '6×9='])
})

test('"1." is only the number of an exercise if it fits the number before or after it', () => {
  const page = ['7.12+46=|8.4.7×2=', '1.2×4=|10.84-35=', '11.7×8=|12.56÷7=', '1.25×8=|2.9×6=', '3.4+8=']
  const answered = ['12+46=', '4.7×2=', '84-35=', '7×8=', '56÷7=', '25×8=', '9×6=', '4+8=']
  expect(certainOn(...page)).toEqual(answered)
})
