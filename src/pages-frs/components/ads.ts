import type { Ad, AdCard } from 'contract/frs/ads'
import type { BusinessDictionary } from 'contract/frs/dictionaries'
import { urlsIn } from '@/common/formats'
import type { Term } from '@/components/pay/term-choice.vue'
import { actionSheet, confirm, toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { requsetFrs } from '@/utils/requset'
import { dictionaryEntries } from './dictionaries'

/** Returns the cover of a video ad, or the first picture of another ad. */
export const coverOf = ({ type, img, imgVideo }: Pick<AdCard, 'type' | 'img' | 'imgVideo'>) =>
  Number(type) === 2 ? (img ?? '') : (urlsIn(imgVideo)[0] ?? '')

/** Asks whether to publish pictures or a video, then opens the form. */
export async function publishAd(fabuType: 'guangg' | 'pinpai') {
  const type = (await actionSheet(['发布图文', '发布视频'], { title: '选择广告类型' })) + 1
  if (type) void navigateTo('/pages-frs/home/fabuguangg', { type, fabuType })
}

/** Whether other users can see the ad. */
export const isShown = ({ status }: Pick<Ad, 'status'>) => Number(status ?? 1) === 1

/** Deletes an ad if the user agrees. Returns whether it was deleted. */
export async function deleteAd(ad: Ad): Promise<boolean> {
  const loss = isShown(ad) && ad.remainingTime ? `投放也会结束：${ad.remainingTime}` : ''
  if (!(await confirm({ text: '确定要删除这条内容吗？' + loss }))) return false
  const call = requsetFrs({ url: 'vaxiadspublish', method: 'DELETE', data: [ad.id] })
  const response = await call.catch(() => undefined)
  toast(response ? '删除成功' : '删除失败')
  return Boolean(response)
}

export const pricesOf = async (dictTypeId: BusinessDictionary): Promise<Term[]> =>
  (await dictionaryEntries(dictTypeId)).map(({ dictLabel: text, dictValue }) => ({
    id: text,
    text,
    price: dictValue ?? '',
  }))
