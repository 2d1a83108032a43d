export interface Guess {
  label: string
  /** 0 to 1. All labels together have 1. */
  probability: number
}

const ROUNDS = 12
const LEARNING_RATE = 0.5
/** Reduces all weights a little with each example, so that rare characters don't decide alone. */
const DECAY = 3e-4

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
  const ids = new Map<string, number>()
  const data = examples.map(([label, text]) => {
    const row = features(text).map((feature) => {
      if (!ids.has(feature)) ids.set(feature, ids.size)
      return ids.get(feature)!
    })
    return { row: [...row, -1], label: labels.indexOf(label) }
  })
  // One weight for each feature and label. The last feature belongs to all texts.
  const weights = new Float32Array((ids.size + 1) * count)
  const offsetOf = (id: number) => (id < 0 ? ids.size : id) * count

  function probabilities(row: number[]): number[] {
    // Makes long texts no likelier to have a label than short ones.
    const share = 1 / Math.sqrt(row.length)
    const scores = new Array<number>(count).fill(0)
    for (const id of row) {
      const offset = offsetOf(id)
      for (let label = 0; label < count; label++) scores[label] += weights[offset + label] * share
    }
    const highest = Math.max(...scores)
    const powers = scores.map((score) => Math.exp(score - highest))
    const sum = powers.reduce((a, b) => a + b)
    return powers.map((power) => power / sum)
  }

  // Each weight learns more slowly the more it has changed (Adagrad).
  const changes = new Float32Array(weights.length).fill(1e-8)
  let random = 1
  for (let turn = 0; turn < ROUNDS * data.length; turn++) {
    // Pseudorandom, so that each start learns the same.
    random = (random * 48271) % 2147483647
    const { row, label: right } = data[random % data.length]
    const errors = probabilities(row).map((probability, label) => probability - Number(label === right))
    const share = 1 / Math.sqrt(row.length)
    for (const id of row) {
      const offset = offsetOf(id)
      for (let label = 0; label < count; label++) {
        const at = offset + label
        const change = errors[label] * share + DECAY * weights[at]
        changes[at] += change * change
        weights[at] -= (LEARNING_RATE * change) / Math.sqrt(changes[at])
      }
    }
  }

  return (text) => {
    const row = features(text).flatMap((feature) => ids.get(feature) ?? [])
    return probabilities([...row, -1])
      .map((probability, label) => ({ label: labels[label], probability }))
      .sort((a, b) => b.probability - a.probability)
  }
}
