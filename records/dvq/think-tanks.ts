/** `type` of a topic with a video. Other topics have slides. */
export const VIDEO = '视频'
