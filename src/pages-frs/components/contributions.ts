/*
 * Translates between separate "1"/"0" flags on a record and a list of choices. One table sets the
 * order of texts, values and form options.
 */
import type { Contribution, Contributions } from 'contract/frs/needs'

const contributions: { value: Contribution; text: string }[] = [
  { value: 'giveMoney', text: '出资' },
  { value: 'givePower', text: '出资源' },
  { value: 'giveLive', text: '出谋' },
]
/**
 * String makes a numeric 1 count too; a missing flag counts as not chosen.
 */
const selectedIn = (record: Contributions) => contributions.filter(({ value }) => String(record[value]) === '1')

export const contributionTexts = (record: Contributions) => selectedIn(record).map(({ text }) => text)
export const contributionRow = (label: string) =>
  ({
    field: 'checkboxValue1',
    label,
    kind: 'chips',
    options: contributions,
    max: contributions.length,
    need: true,
  }) as const
export const contributionList = (record: Contributions) => selectedIn(record).map(({ value }) => value)
/**
 * Writes unchosen flags as "0" too: ['giveLive'] gives giveMoney "0", givePower "0" and giveLive
 * "1".
 */
export const contributionFlags = (chosen: Contribution[]) =>
  Object.fromEntries(contributions.map(({ value }) => [value, chosen.includes(value) ? '1' : '0'])) as Contributions
