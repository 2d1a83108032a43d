import { rowsOf } from '@/common/answers'
import { requsetKvr } from '@/utils/requset'

/** The suggested couplets, each as its two lines joined by ",". */
export async function couplets(): Promise<string[]> {
  const { rows } = rowsOf(await requsetKvr({ url: 'JST/queryWanLian', method: 'GET' }))
  return rows.map(({ shang_lian, xia_lian }) => `${shang_lian},${xia_lian}`)
}
