/** The province of "江苏省-苏州市-姑苏区", as short as a card has room for. */
export const provinceOf = (region?: string | null) => (region ?? '').split('-')[0].replace(/市$/, '')
