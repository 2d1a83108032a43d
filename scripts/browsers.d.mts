/**
 * Gives TypeScript the types of the functions in `browsers.mjs`, which is plain JavaScript.
 */
export function chromiumPath(): string | undefined
export function hasWebKit(): boolean
export function provideBrowsers(): void
