import type { Tablet } from 'contract/kvr/ancestral'
import { markRaw } from 'vue'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

export interface Wall {
  tablets: Tablet[]
  /** All of it: something burns on the altar below. */
  glows: boolean
}

/** All tablets of a hall, the eldest generation first. */
export async function loadWall(id: string): Promise<Wall> {
  const data = { id, userId: userId('kvr') }
  const answer = await requsetKvr({ url: 'ct/queryDeadCT', method: 'GET', data })
  return { tablets: markRaw(rowsOrNone(answer).rows), glows: Number(answer.map?.fg) === 1 }
}
