import type { AdCard } from 'contract/frs/ads'
import type { BusinessDictionary } from 'contract/frs/dictionaries'
import { urlsIn } from '@/common/formats'
import type { Term } from '@/components/pay/term-choice.vue'
import { actionSheet } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { dictionaryEntries } from './dictionaries'

/** Returns the cover of a video ad, or the first picture of another ad. */
export const coverOf = ({ type, img, imgVideo }: Pick<AdCard, 'type' | 'img' | 'imgVideo'>) =>
  Number(type) === 2 ? (img ?? '') : (urlsIn(imgVideo)[0] ?? '')

/** Asks whether to publish pictures or a video, then opens the form. */
export async function publishAd(fabuType: 'guangg' | 'pinpai') {
  const type = (await actionSheet(['发布图文', '发布视频'], { title: '选择广告类型' })) + 1
  if (type) void navigateTo('/pages-frs/home/fabuguangg', { type, fabuType })
}

export const pricesOf = async (dictTypeId: BusinessDictionary): Promise<Term[]> =>
  (await dictionaryEntries(dictTypeId)).map(({ dictLabel: text, dictValue }) => ({
    id: text,
    text,
    price: dictValue ?? '',
  }))
