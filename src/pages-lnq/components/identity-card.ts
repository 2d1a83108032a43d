import type { IdCardText, RealName } from 'contract/lnq/verification'
import { dataIfFound, isRefusal, toastError } from '@/common/answers'
import type { FormUploads } from '@/components/form/form-page'
import { toast, withLoading } from '@/platform/dialogs'
import { getRealNameAuthentication, recognizeIdCard } from '@/utils/api-lnq'

type Sides = Pick<RealName, 'cardPic1' | 'cardPic2'>
type Told = Pick<RealName, 'realName' | 'cardNo'>

/** Returns the name and number from the portrait side, whatever the backend's field names are. */
function textIn({ name, realName, idName, id_name, num, idNumber, cardNo, idCard }: IdCardText): Told {
  const text = (...all: (string | null | undefined)[]) => all.find(Boolean)?.trim() ?? ''
  return { realName: text(name, realName, idName, id_name), cardNo: text(num, idNumber, cardNo, idCard) }
}

/**
 * Recognises both sides of an identity card when they are added to the form, and passes on the name and number. After a
 * refusal, the user has to choose another picture. After a network error, the next attempt sends the same picture
 * again.
 */
export function identityCard(told: (card: Told) => void) {
  const readings = new Map<string, Promise<boolean>>()
  let portrait = ''

  async function ask(side: 'face' | 'back', picture: string): Promise<boolean> {
    try {
      const { data } = await recognizeIdCard(picture, side)
      const isRead = side === 'back' || Boolean(data)
      if (!isRead) toast('识别失败，请重试')
      if (side === 'face' && data && picture === portrait) told(textIn(data))
      return isRead
    } catch (error) {
      if (!isRefusal(error)) readings.delete(picture)
      toastError(error)
      return false
    }
  }
  function read(side: 'face' | 'back', picture: string): Promise<boolean> {
    if (!picture) return Promise.resolve(true)
    const reading = readings.get(picture) ?? ask(side, picture)
    readings.set(picture, reading)
    return reading
  }
  const readAll = ({ cardPic1, cardPic2 }: Sides) => {
    portrait = cardPic1
    return Promise.all([read('face', cardPic1), read('back', cardPic2)])
  }

  return {
    read: (form: Sides) => void readAll(form),
    /**
     * Loads the card of an earlier verification. Its pictures aren't checked again. Returns an empty object if there is
     * none.
     */
    async known(): Promise<Partial<RealName>> {
      const card: Partial<RealName> = (await dataIfFound(getRealNameAuthentication())) ?? {}
      for (const picture of [card.cardPic1, card.cardPic2]) if (picture) readings.set(picture, Promise.resolve(true))
      return card
    },
    /**
     * Waits for uploads and returns whether the pictures show the two sides of a card. Shows a toast if not. Missing
     * pictures are reported by the form.
     */
    async isRead(form: Sides, uploads: FormUploads): Promise<boolean> {
      const isCard = async () => {
        await Promise.all([...uploads].map((finish) => finish()))
        return !(await readAll(form)).includes(false)
      }
      if (await withLoading(isCard())) return true
      toast('请正确上传身份证')
      return false
    },
  }
}
