/**
 * Gives TypeScript the types of the functions in `chromium.mjs`, which is plain JavaScript.
 */
export function chromiumPath(): string | undefined
export function provideChromium(): void
