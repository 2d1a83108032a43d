import type { Tablet } from 'contract/kvr/ancestral'
import { markRaw } from 'vue'
import { dataOf, succeeded } from '@/common/answers'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'

export interface Wall {
  tablets: Tablet[]
  /** All of it: something burns on the altar below. */
  glows: boolean
}

/** Nobody hangs there yet, or something went wrong. */
const EMPTY_OR_FAILED = 500

/** All tablets of a hall, the eldest generation first. */
export async function loadWall(id: string): Promise<Wall> {
  const data = { id, userId: userId('kvr') }
  const answer = await requsetKvr({ url: 'ct/queryDeadCT', method: 'GET', data })
  if (!succeeded(answer)) {
    if (Number(answer.code) !== EMPTY_OR_FAILED) throw answer
    // A hall that can be read has an empty wall.
    dataOf(await requsetKvr({ url: 'ct/queryCTById', method: 'GET', data: { id } }))
  }
  return { tablets: markRaw(answer.data ?? []), glows: Number(answer.map?.fg) === 1 }
}
