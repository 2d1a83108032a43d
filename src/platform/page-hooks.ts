import type { Query } from './navigation'

/** What the platform calls on a page. */
declare module 'vue' {
  interface ComponentCustomOptions {
    onLoad?(query: Query): void
    onShow?(): void
    onHide?(): void
    onUnload?(): void
    onPullDownRefresh?(): void
    onReachBottom?(): void
    onPageScroll?(position: { scrollTop: number }): void
    /** True when the page has dealt with the back key itself. */
    onBackPress?(): boolean | void
    onTitleBarButton?(index: number): void
  }
}
export {}
