import { area } from './area'

const dictionaries = new Map<string, string[]>()

/** Choices that pages of several mini-apps ask the business backend for, by the number of their list. */
export const dictionary = (id: string, labels: string[]) => void dictionaries.set(id, labels)

area('frs').open('sys/dict/data/list', ({ data }) =>
  (dictionaries.get(String(data.dictTypeId)) ?? []).map((dictLabel, place) => ({
    dictLabel,
    dictValue: String(place + 1),
  })),
)
