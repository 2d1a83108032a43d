declare module 'page-flip/dist/js/page-flip.module.js' {
  interface Settings {
    width: number
    height: number
    size?: 'fixed' | 'stretch'
    minWidth?: number
    maxWidth?: number
    minHeight?: number
    maxHeight?: number
    flippingTime?: number
    maxShadowOpacity?: number
    swipeDistance?: number
    usePortrait?: boolean
    showCover?: boolean
    mobileScrollSupport?: boolean
  }
  export class PageFlip {
    constructor(book: HTMLElement, settings: Settings)
    loadFromHTML(pages: ArrayLike<HTMLElement>): void
    /** Pages count from 0. */
    flip(page: number): void
    turnToPage(page: number): void
    flipNext(): void
    flipPrev(): void
    /** `swipeTimeout` is the maximum duration of a normal swipe, in ms. */
    getUI(): { swipeTimeout: number }
    on(event: 'flip', listener: (event: { data: number }) => void): this
  }
}
