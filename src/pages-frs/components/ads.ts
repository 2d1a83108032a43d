import type { AdCard } from 'records/frs/ads'
import { dataOf } from '@/common/answers'
import { urlsIn } from '@/common/formats'
import type { Term } from '@/components/pay/term-choice.vue'
import { actionSheet } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'

/** A video's cover, or the first of the pictures. */
export const coverOf = ({ type, img, imgVideo }: Pick<AdCard, 'type' | 'img' | 'imgVideo'>) =>
  Number(type) === 2 ? img : (urlsIn(imgVideo)[0] ?? '')

/** Asks for the kind of a new advertisement, or of a brand promotion ("pinpai"), and opens its form. */
export async function publishAd(fabuType: 'guangg' | 'pinpai') {
  const type = (await actionSheet(['发布图文', '发布视频'], { title: '选择广告类型' })) + 1
  if (type) void navigateTo('/pages-frs/home/fabuguangg', { type, fabuType })
}

interface Entry {
  dictLabel: string
  dictValue: string
}
/** Prices of the business mini-app, by the number of their list. */
export async function pricesOf(dictTypeId: string): Promise<Term[]> {
  const question = { url: 'sys/dict/data/list', method: 'GET', data: { dictTypeId } }
  const entries = dataOf(await requsetFrs<Entry[]>(question))
  return entries.map(({ dictLabel: text, dictValue: price }) => ({ id: text, text, price }))
}
