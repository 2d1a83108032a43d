import type { Tablet } from 'contract/kvr/ancestral'
import { markRaw } from 'vue'
import { userId } from '@/common/session'
import { requsetKvr } from '@/utils/requset'
import { rowsOrEmpty } from '../rows'

export interface Wall {
  tablets: Tablet[]
  /** Whether all tablets are highlighted, because a light burns on the hall's altar. */
  isLit: boolean
}

/** The tablets are sorted by generation, oldest first. */
export async function loadWall(id: string): Promise<Wall> {
  const data = { id, userId: userId('kvr') }
  const response = await requsetKvr({ url: 'ct/queryDeadCT', method: 'GET', data })
  return { tablets: markRaw(rowsOrEmpty(response).rows), isLit: Number(response.map?.fg) === 1 }
}
