import type { Code } from '../values'

/** What pages show. Most of them only wait for any answer before they show everything. */
export interface Visibility {
  /** 0: the children's pages show less to an account in youth mode. */
  aiyincang?: Code<0 | 1> | null
  /** 1: members see until when they are VIP. */
  vip2?: Code<0 | 1> | null
}

declare module 'contract' {
  interface Services {
    'GET yincang/queryYinCang': { answer: Visibility | null }
  }
}
