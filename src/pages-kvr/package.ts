export const pages = import.meta.glob(['./**/*.vue', '!./components/**'])

// On their way with the first page.
void import('@/locales')
