/**
 * Education levels in ascending order; `as const` keeps the literal types and makes the tuple
 * readonly.
 */
export const educations = ['初中及以下', '中专/中技', '高中', '大专', '本科', '硕士', '博士'] as const
