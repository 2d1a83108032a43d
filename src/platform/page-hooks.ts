import type { Query } from './addresses'

type Later = void | Promise<void>

/** What the platform calls on a page. A failure that a hook leaves is told. */
declare module 'vue' {
  interface ComponentCustomOptions {
    onLoad?(query: Query): Later
    onShow?(): Later
    onHide?(): void
    onUnload?(): void
    /** It ends when the page has loaded anew. */
    onPullDownRefresh?(): Promise<void>
    onReachBottom?(): void
    onPageScroll?(position: { scrollTop: number }): void
    /** True when the page has dealt with the back key itself. */
    onBackPress?(): boolean | void
    onTitleBarButton?(index: number): void
  }
}
export {}
