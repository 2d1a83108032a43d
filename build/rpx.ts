import type { AcceptedPlugin } from 'postcss'

const toRem = (text: string) => text.replace(/(-?[\d.]+)rpx\b/g, (_, length: string) => `${Number(length) / 100}rem`)

/** Converts rpx to rem. The app is 750 rpx wide, and the root font size makes 1rem equal to 100rpx. */
export const rpx: AcceptedPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = toRem(declaration.value)
  },
}
