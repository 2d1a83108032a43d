export const [ARTICLE, VIDEO] = ['图文', '视频'] as const
