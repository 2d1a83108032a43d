import type { IdCardText, RealName } from 'contract/lnq/verification'
import { dataIfFound, isRefusal, toastError } from '@/common/responses'
import type { FormUploads } from '@/components/form/form-page'
import { toast, withLoading } from '@/platform/dialogs'
import { getRealNameAuthentication, recognizeIdCard } from '@/utils/api-lnq'

type Pictures = Pick<RealName, 'cardPic1' | 'cardPic2'>
type CardText = Pick<RealName, 'realName' | 'cardNo'>

/** Backends use different names for these fields. */
function cardTextOf({ name, realName, idName, id_name, num, idNumber, cardNo, idCard }: IdCardText): CardText {
  const firstText = (...texts: (string | null | undefined)[]) => texts.find(Boolean)?.trim() ?? ''
  return { realName: firstText(name, realName, idName, id_name), cardNo: firstText(num, idNumber, cardNo, idCard) }
}

/** Reads an identity card from its pictures. Calls `onText` with the name and the number. */
export function identityCard(onText: (text: CardText) => void) {
  /** Whether a picture was accepted, by URL. */
  const results = new Map<string, Promise<boolean>>()
  let portraitSide = ''

  async function send(side: 'face' | 'back', picture: string): Promise<boolean> {
    try {
      const { data } = await recognizeIdCard(picture, side)
      const isRecognized = side === 'back' || Boolean(data)
      if (!isRecognized) toast('识别失败，请重试')
      // The user may have chosen another picture in the meantime.
      if (side === 'face' && data && picture === portraitSide) onText(cardTextOf(data))
      return isRecognized
    } catch (error) {
      if (!isRefusal(error)) results.delete(picture)
      toastError(error)
      return false
    }
  }
  function recognizeOnce(side: 'face' | 'back', picture: string): Promise<boolean> {
    if (!picture) return Promise.resolve(true)
    const result = results.get(picture) ?? send(side, picture)
    results.set(picture, result)
    return result
  }
  const recognizeBoth = ({ cardPic1, cardPic2 }: Pictures) => {
    portraitSide = cardPic1
    return Promise.all([recognizeOnce('face', cardPic1), recognizeOnce('back', cardPic2)])
  }

  return {
    recognize: (form: Pictures) => void recognizeBoth(form),
    /** Loads the identity card that the user has submitted earlier, or returns `{}`. */
    async loadEarlier(): Promise<Partial<RealName>> {
      const card: Partial<RealName> = (await dataIfFound(getRealNameAuthentication())) ?? {}
      for (const picture of [card.cardPic1, card.cardPic2]) if (picture) results.set(picture, Promise.resolve(true))
      return card
    },
    /** Waits for the uploads. Returns whether all pictures were accepted. Missing pictures count as accepted. */
    async check(form: Pictures, uploads: FormUploads): Promise<boolean> {
      const areBothRecognized = async () => {
        await Promise.all([...uploads].map((finish) => finish()))
        return !(await recognizeBoth(form)).includes(false)
      }
      if (await withLoading(areBothRecognized())) return true
      toast('请正确上传身份证')
      return false
    },
  }
}
