/*
 * Builds the list of membership grades for sale, finds out which grade the user holds, and orders
 * a grade. `loadGrades` merges the backend's levels with its price list into `MemberGrade`
 * objects, and `buyGrade` takes one of these and leads on to the payment page. The held grade
 * comes from the backend and from the `isMember` entry in storage, which `loadHeldGrade` reads and
 * writes back.
 */
import type { Grade, Membership } from 'contract/lnq/membership'
import { toastError } from '@/common/responses'
import { toast } from '@/platform/dialogs'
import { navigateTo } from '@/platform/navigation'
import { storage } from '@/platform/storage'
import { becomeMember, getMemberLevel, getMemberPrice, getPersonalMember } from '@/utils/api-lnq'

export interface MemberGrade {
  gradeId: number
  gradeName: string
  /** Identifies this membership in orders. */
  costId: string
  /**
   * 0 if neither the price list nor the grade has a price.
   */
  price: number | string
  /** The price before the discount. */
  yuanjia: number | string
  benefits: string[]
  icons: { text: string; picture: string }[]
  recommend: boolean
}

/**
 * Translates the price list's cost codes to grade ids. Prices with other codes match no grade.
 */
const gradeIds: Record<string, number> = { GOLD_VIP_FEE: 1, PLATINUM_VIP_FEE: 2, DIAMOND_VIP_FEE: 3 }
const icon = (text: string, name: string) => ({ text, picture: `/pages-lnq/static/image/member/${name}.png` })
const icons = [icon('会员专享', 'exclusive'), icon('特殊标识', 'badge'), icon('精准匹配', 'match')]

/** Returns the membership grades, highest first. */
export async function loadGrades(ownTeacher = '情感老师'): Promise<MemberGrade[]> {
  // Grades without an entry here get just the three common icons. `ownTeacher` changes the label
  // for grade 3 alone.
  const teachers: Record<number, string> = { 2: '情感老师', 3: ownTeacher }
  // The price list takes precedence over the grades' own prices.
  const [{ data: grades }, { data: prices }] = await Promise.all([getMemberLevel(), getMemberPrice()]).catch(() =>
    Promise.reject({ message: '获取会员信息失败' }),
  )
  // Reversing puts the highest grade first only if the backend sends the lowest first.
  // `toReversed` leaves the response unchanged, and `index` counts in the new order, so the first
  // grade returned is the recommended one.
  return (grades ?? []).toReversed().map((grade: Grade, index) => {
    const gradeId = Number(grade.gradeId)
    // If several prices belong to the same grade, the last one wins.
    const cost = (prices ?? []).findLast(({ costCode }) => gradeIds[costCode] === gradeId)
    const teacher = teachers[gradeId]
    return {
      gradeId,
      gradeName: grade.gradeName,
      costId: cost?.costId || grade.id,
      price: cost?.price || grade.price || 0,
      yuanjia: cost?.yuanjia || grade.yuanjia || 0,
      benefits: (grade.gradeInfo ?? '').split('|').filter((benefit) => benefit.trim()),
      icons: teacher ? [...icons, icon(teacher, 'teacher')] : icons,
      recommend: !index,
    }
  })
}

export interface HeldGrade {
  /** 0 without a membership. */
  gradeId: number
  /** "2027.04.05"; empty if unknown. */
  until: string
}
/**
 * An `expireDate` of "2027-04-05 00:00:00" becomes "2027.04.05". A missing or non-numeric grade
 * becomes 0.
 */
export const heldGradeOf = (membership?: Membership | null): HeldGrade => ({
  gradeId: Number(membership?.gradeId) || 0,
  until: (membership?.expireDate ?? '').split(' ')[0].replaceAll('-', '.'),
})
/** Returns the user's membership grade, or the stored one if that is higher. */
export async function loadHeldGrade(): Promise<HeldGrade> {
  const storedGradeId = Number(storage.get('isMember')) || 0
  // A failed request is passed on only if no grade is stored. Otherwise the stored grade is used
  // and `until` stays empty.
  const response = await getPersonalMember().catch((error) => {
    if (!storedGradeId) throw error
  })
  const { gradeId, until } = heldGradeOf(response?.data)
  const held = { gradeId: Math.max(storedGradeId, gradeId), until }
  storage.set('isMember', held.gradeId)
  return held
}

/** Sends the displayed price, so that the backend can refuse the order if the price has changed. */
export async function buyGrade(grade: MemberGrade | undefined, isAgreed: boolean) {
  if (!isAgreed) return toast('请先同意用户续费协议')
  if (!grade?.costId) return toast('会员信息不完整')
  const { costId, price } = grade
  try {
    const { data } = await becomeMember({ costId, agree: true, price })
    // Thrown so that a response without an order ends in the same `toastError` as a failed
    // request.
    if (!data?.order?.orderId) throw { message: '订单创建失败，请重试' }
    await navigateTo('/pages-lnq/mine/member/payment/payment', { orderId: data.order.orderId })
  } catch (error) {
    toastError(error)
  }
}
