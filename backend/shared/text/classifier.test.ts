/*
 * Trains one classifier on six short sentences and checks its guesses, their probabilities and its
 * independence from the order of examples.
 */
import { expect, test } from 'vitest'
import { trainClassifier } from './classifier'

const examples: [string, string][] = [
  ['weather', '明天会下雨吗'],
  ['weather', '今天风大不大'],
  ['weather', '下雪了要穿什么'],
  ['food', '晚饭吃什么好'],
  ['food', '鱼怎么做才好吃'],
  ['food', '哪家面馆好吃'],
]
const guess = trainClassifier(examples)

test('the classifier recognises new texts by their characters', () => {
  // Shares the pairs "下雨" and "雨吗" with a weather example; the question mark is dropped.
  expect(guess('后天下雨吗？')[0].label).toBe('weather')
  expect(guess('豆腐怎么做好吃')[0].label).toBe('food')
})

test('all probabilities together are 1, also for texts without known characters', () => {
  // The first three leave no known features, so only the weights common to all texts decide.
  for (const text of ['', '！！', 'xyz', '明天吃什么']) {
    const guesses = guess(text)
    expect(guesses.reduce((sum, { probability }) => sum + probability, 0)).toBeCloseTo(1)
    expect(guesses[0].probability).toBeGreaterThanOrEqual(guesses[1].probability)
  }
})

test('the order of the examples makes no difference', () => {
  // Reversing swaps the label indexes, but training still sorts by text.
  const other = trainClassifier(examples.toReversed())
  for (const text of ['后天下雨吗', '豆腐怎么做好吃', '明天吃什么']) {
    const [{ label, probability }] = guess(text)
    expect(other(text)[0]).toEqual({ label, probability: expect.closeTo(probability) })
  }
})
