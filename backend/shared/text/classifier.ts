export interface Guess {
  label: string
  /** 0 to 1. All labels together have 1. */
  probability: number
}

const ROUNDS = 12
const LEARNING_RATE = 1
/** Reduces all weights a little with each example, so that rare characters don't decide alone. */
const DECAY = 1e-4
/** Texts count as if they had this many features more, so that a few characters aren't enough to be certain. */
const EXTRA_FEATURES = 15

/** Returns the single characters and the pairs of neighbouring ones. Punctuation doesn't count. */
function features(text: string): string[] {
  const characters = [
    ...text
      .normalize('NFKC')
      .toLowerCase()
      .replace(/[^\p{L}\p{N}]/gu, ''),
  ]
  return [...new Set(characters.flatMap((character, index) => [character, character + (characters[index + 1] ?? '')]))]
}

/**
 * Learns from labelled texts (logistic regression). Returns a function that guesses the label of other texts, the
 * likeliest first.
 */
export function trainClassifier(examples: [label: string, text: string][]): (text: string) => Guess[] {
  const labels = [...new Set(examples.map(([label]) => label))]
  const count = labels.length
  /** Where the weights of each feature begin, one for each label. Those at 0 belong to all texts. */
  const offsets = new Map<string, number>()
  // Sorted, so that a new example hardly changes what the classifier learns from the others.
  const sorted = examples.toSorted(([, a], [, b]) => (a < b ? -1 : Number(a > b)))
  const data = sorted.map(([label, text]) => {
    const row = features(text).map((feature) => {
      if (!offsets.has(feature)) offsets.set(feature, (offsets.size + 1) * count)
      return offsets.get(feature)!
    })
    return { row, label: labels.indexOf(label) }
  })
  const weights = new Float32Array((offsets.size + 1) * count)
  /** By how much each feature counts, so that long texts are no likelier to have a label than short ones. */
  const shareIn = (row: number[]) => 1 / Math.sqrt(row.length + EXTRA_FEATURES)

  function probabilities(row: number[]): number[] {
    const share = shareIn(row)
    const scores = [...weights.subarray(0, count)]
    for (const offset of row)
      for (let label = 0; label < count; label++) scores[label] += weights[offset + label] * share
    const highest = Math.max(...scores)
    const powers = scores.map((score) => Math.exp(score - highest))
    const sum = powers.reduce((a, b) => a + b)
    return powers.map((power) => power / sum)
  }

  // Each weight learns more slowly the more it has changed (Adagrad).
  const changes = new Float32Array(weights.length).fill(1e-8)
  function learn(errors: number[], offset: number, share: number) {
    for (let label = 0; label < count; label++) {
      const at = offset + label
      const change = errors[label] * share + DECAY * weights[at]
      changes[at] += change * change
      weights[at] -= (LEARNING_RATE * change) / Math.sqrt(changes[at])
    }
  }
  for (let round = 0; round < ROUNDS; round++)
    for (const { row, label: right } of data) {
      const errors = probabilities(row).map((probability, label) => probability - Number(label === right))
      learn(errors, 0, 1)
      for (const offset of row) learn(errors, offset, shareIn(row))
    }

  return (text) =>
    probabilities(features(text).flatMap((feature) => offsets.get(feature) ?? []))
      .map((probability, label) => ({ label: labels[label], probability }))
      .sort((a, b) => b.probability - a.probability)
}
