import type { AcceptedPlugin } from 'postcss'

const toRem = (text: string) => text.replace(/(-?[\d.]+)rpx\b/g, (_, length: string) => `${Number(length) / 100}rem`)

/** Styles count in rpx, 750 to the app's width; the document's font size makes 1rem of 100rpx. */
export const rpx: AcceptedPlugin = {
  postcssPlugin: 'rpx',
  Declaration(declaration) {
    if (declaration.value.includes('rpx')) declaration.value = toRem(declaration.value)
  },
}
