import type { AcceptedPlugin } from 'postcss'

/** Hides the icons of the Vant font from screen readers. */
export const silentIcons: AcceptedPlugin = {
  postcssPlugin: 'silent-icons',
  Declaration: {
    content(declaration) {
      if (/^(['"])\\[ef]\w{3}\1$/i.test(declaration.value)) declaration.value += ` / ''`
    },
  },
}
