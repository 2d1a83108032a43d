/** `type` of a topic with a video. All others have slides. */
export const VIDEO = '视频'
