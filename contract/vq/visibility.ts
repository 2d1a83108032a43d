import type { Code } from '../values'

/** Switches for content. */
export interface Visibility {
  /** 0 if the children's pages hide content in youth mode. */
  aiyincang?: Code<0 | 1> | null
  /** 1 if members see when their VIP membership ends. */
  vip2?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET yincang/queryYinCang': { response: Visibility | null }
  }
}
