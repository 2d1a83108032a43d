/** An article with pictures, or a video. */
export const [ARTICLE, VIDEO] = ['图文', '视频'] as const
