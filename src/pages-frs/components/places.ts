/** The province of "江苏省-苏州市-姑苏区", short enough for a card. */
export const provinceOf = (region?: string | null) => (region ?? '').split('-')[0].replace(/市$/, '')
