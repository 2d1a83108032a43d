import type { Paths } from '../shared/area'

/** Choices that pages of several mini-apps ask for, by the number of their list. */
const dictionaries: Record<string, string[]> = {
  // What speaks against a master, a service or a customer.
  '2652198132416512124': ['虚假信息', '服务态度差', '乱收费', '诱导线下交易', '骚扰辱骂', '违法违规', '其他'],
}

export function dictionaryLists({ open }: Paths) {
  open('sys/dict/data/list', ({ data }) =>
    (dictionaries[String(data.dictTypeId)] ?? []).map((dictLabel, place) => ({
      dictLabel,
      dictValue: String(place + 1),
    })),
  )
}
