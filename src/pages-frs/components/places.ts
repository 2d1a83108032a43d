/** Returns the province of regions such as "江苏省-苏州市-姑苏区". */
export const provinceOf = (region?: string | null) => (region ?? '').split('-')[0].replace(/市$/, '')
