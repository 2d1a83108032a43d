/*
 * Suggests search words in random order: hospital names for one type of request, otherwise names
 * of subdepartments and illnesses for which a doctor with a consultation fee is found.
 */
import { DOCTOR, FOLK_DOCTOR } from 'records/zvra/providers'
import { area, pagination } from '../shared/request/area'
import { between, oneOf } from '../shared/store'
import { departments } from './departments'
import { hospitals } from './hospitals'
import { providers } from './providers'

const { publicRoute } = area('zvra')

/** Value of `type` in requests that search for hospitals. */
const HOSPITALS = 3
/**
 * Two illnesses per subdepartment keep the list short, as each word costs a query.
 */
const departmentWords = departments.flatMap(({ sonList }) => [
  ...sonList.map(({ name }) => name),
  ...sonList.flatMap(({ jibingList }) => jibingList.slice(0, 2).map(({ name }) => name)),
])
const findsDoctor = (words: string) =>
  providers.first({ type: oneOf([DOCTOR, FOLK_DOCTOR]), consultFee: between(0, Number.MAX_SAFE_INTEGER), words })
/**
 * Each word gets one random number before sorting, so that comparisons stay consistent.
 */
const shuffled = (words: string[]) =>
  words
    .map((word) => ({ word, order: Math.random() }))
    .sort((a, b) => a.order - b.order)
    .map(({ word }) => ({ word }))

publicRoute('GET search/discovery/words/page', ({ data }) => {
  const { limit } = pagination(data)
  const words =
    Number(data.type) === HOSPITALS
      ? hospitals.find({}, { limit: 30 }).map(({ name }) => name)
      : departmentWords.filter(findsDoctor)
  // Shuffling before cutting lets every word have a chance to appear.
  return { list: shuffled(words).slice(0, limit) }
})
