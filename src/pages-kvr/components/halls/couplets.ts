import { requsetKvr } from '@/utils/requset'
import { rowsOrEmpty } from '../rows'

/** Each couplet is two lines, separated by a comma. */
export async function loadCouplets(): Promise<string[]> {
  const { rows } = rowsOrEmpty(await requsetKvr({ url: 'JST/queryWanLian', method: 'GET' }))
  return rows.map(({ shang_lian, xia_lian }) => `${shang_lian},${xia_lian}`)
}
