/** `type` of a knowledge point with a video. Others have slides. */
export const VIDEO = '视频'
