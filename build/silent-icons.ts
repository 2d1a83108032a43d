import type { AcceptedPlugin } from 'postcss'

/** The component kit's icons are letters of a font of their own; a screen reader must not read them out. */
export const silentIcons: AcceptedPlugin = {
  postcssPlugin: 'silent-icons',
  Declaration: {
    content(declaration) {
      if (/^(['"])\\[ef]\w{3}\1$/i.test(declaration.value)) declaration.value += ` / ''`
    },
  },
}
