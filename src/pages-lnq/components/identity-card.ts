import type { IdCardText, RealName } from 'contract/lnq/verification'
import { isRefusal, recordOf, tellFailure } from '@/common/answers'
import type { FormUploads } from '@/components/form/recordFormMixin'
import { patiently, toast } from '@/platform/dialogs'
import { getRealNameAuthentication, recognizeIdCard } from '@/utils/api-lnq'

type Sides = Pick<RealName, 'cardPic1' | 'cardPic2'>
type Told = Pick<RealName, 'realName' | 'cardNo'>

/** What stands beside the portrait, whatever the backend calls it. */
function textIn({ name, realName, idName, id_name, num, idNumber, cardNo, idCard }: IdCardText): Told {
  const text = (...all: (string | null | undefined)[]) => all.find(Boolean)?.trim() ?? ''
  return { realName: text(name, realName, idName, id_name), cardNo: text(num, idNumber, cardNo, idCard) }
}

/**
 * Reads both sides of an identity card as soon as they are in the form, and hands on what the one with the portrait
 * tells. A picture of something else has to be taken again; one that met a broken line is read on the next try.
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
    } catch (failure) {
      if (!isRefusal(failure)) readings.delete(picture)
      tellFailure(failure)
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
    /** The card of an earlier check: nobody photographs it twice, not even while nobody answers. */
    async known(): Promise<Partial<RealName>> {
      const card: Partial<RealName> = (await recordOf(getRealNameAuthentication())) ?? {}
      for (const picture of [card.cardPic1, card.cardPic2]) if (picture) readings.set(picture, Promise.resolve(true))
      return card
    },
    /** Whether the pictures are the two sides, once they have arrived and been read. */
    async isRead(form: Sides, uploads: FormUploads): Promise<boolean> {
      const isCard = async () => {
        await Promise.all([...uploads].map((finish) => finish()))
        return !(await readAll(form)).includes(false)
      }
      if (await patiently(isCard())) return true
      toast('请正确上传身份证')
      return false
    },
  }
}
