import type { Code } from '../values'

/** Switches for parts of the app. */
export interface Visibility {
  /** 0 if youth mode hides some functions of the children's mini-app. */
  aiyincang?: Code<0 | 1> | null
  /** 1 if members see when their VIP membership ends. */
  vip2?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET yincang/queryYinCang': { response: Visibility | null }
  }
}
