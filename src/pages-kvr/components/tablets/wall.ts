import type { Tablet } from 'contract/kvr/ancestral'
import { markRaw } from 'vue'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

export interface Wall {
  tablets: Tablet[]
  /** Whether something burns on the altar, which highlights the whole wall. */
  glows: boolean
}

/** Loads the tablets of a hall, oldest generation first. */
export async function loadWall(id: string): Promise<Wall> {
  const data = { id, userId: userId('kvr') }
  const response = await requsetKvr({ url: 'ct/queryDeadCT', method: 'GET', data })
  return { tablets: markRaw(rowsOrNone(response).rows), glows: Number(response.map?.fg) === 1 }
}
