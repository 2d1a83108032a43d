import { requsetKvr } from '@/utils/requset'
import { rowsOrNone } from '../rows'

/** Loads the suggested couplets, each as two lines separated by ",". */
export async function couplets(): Promise<string[]> {
  const { rows } = rowsOrNone(await requsetKvr({ url: 'JST/queryWanLian', method: 'GET' }))
  return rows.map(({ shang_lian, xia_lian }) => `${shang_lian},${xia_lian}`)
}
