import type { Query } from './page-urls'

type Later = void | Promise<void>

/** Methods that pages can have. If one rejects, the error is shown to the user. */
declare module 'vue' {
  interface ComponentCustomOptions {
    onLoad?(query: Query): Later
    onShow?(): Later
    onHide?(): void
    onUnload?(): void
    onPullDownRefresh?(): Promise<void>
    onReachBottom?(): void
    onPageScroll?(position: { scrollTop: number }): void
    /** Returns true to stay on the page. */
    onBackPress?(): boolean | void
    onTitleBarButton?(index: number): void
  }
}
export {}
