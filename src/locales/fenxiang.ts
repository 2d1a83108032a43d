/*
 * Labels saving an image and the balance still to pay.
 */
import type { Texts } from '.'

export default {
  baocun: ['保存图片', '保存圖片', 'Save Image'],
  xufuweikuan: ['需付尾款', '需付尾款', 'Balance to Pay'],
} satisfies Texts
